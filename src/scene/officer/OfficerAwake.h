#pragma once

#include "sample/officer/OfficerInfo.h"
#include "scene/PagedScreen.h"

// The screen that shows an officer before and after his awakening, and what the awakening costs
class OfficerAwake : public PagedScreen {
public:
    static void open(int officerId);
    using PagedScreen::init;
    bool init(int officerId);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

    static bool hasWhatItTakes(const OfficerInfo& officer);

private:
    const OfficerInfo* officer() const; // null if the player no longer has the officer, or he is awake already
    void flushOfficerAwakeInfo();
    void flushMatirals(engine::Node& content) const;
    void officerSureAwake();
    void openAwakePropTip();

    int m_id = 0;
    engine::Ref<engine::Node> m_content;
};
