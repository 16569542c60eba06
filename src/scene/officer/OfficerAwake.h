#pragma once

#include "sample/officer/OfficerInfo.h"
#include "scene/PagedScreen.h"

// What an officer becomes when he awakens, and what that takes
class OfficerAwake : public PagedScreen {
public:
    static void open(int officerId);
    using PagedScreen::init;
    bool init(int officerId);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

    static bool hasWhatItTakes(const OfficerInfo& officer);

private:
    const OfficerInfo* officer() const; // null once he is gone or awake
    void flushOfficerAwakeInfo();
    void flushMatirals(engine::Node& content) const;
    void officerSureAwake();
    void openAwakePropTip();

    int m_id = 0;
    engine::Ref<engine::Node> m_content;
};
