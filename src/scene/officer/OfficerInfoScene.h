#pragma once

#include "game/core/Openable.h"
#include "sample/officer/OfficerInfo.h"
#include "scene/PopupScreen.h"

// An officer by himself, whoever has him: his card, what he adds to his ships, and his skills.
class OfficerInfoScene : public PopupScreen, public Openable {
public:
    static engine::Ref<OfficerInfoScene> create(const OfficerInfo& officer) { return engine::createNode<OfficerInfoScene>(officer); }
    using PopupScreen::init;
    bool init(const OfficerInfo& officer);
    // With an OfficerInfo
    void open(engine::Object* parameter) override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;

protected:
    // The panel is as high as his skills need, with this much room below them.
    void flushScene(const OfficerInfo& officer, float footHeight, bool hasStory);
    engine::Node& card() const { return *part({ 2, 3, 1 }); }

private:
    engine::Ref<engine::Node> m_skills;
};
