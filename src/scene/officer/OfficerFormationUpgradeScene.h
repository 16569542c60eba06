#pragma once

#include "engine/draw/ProgressBar.h"
#include "sample/officer/OfficerFormation.h"
#include "scene/PagedScreen.h"
#include "scene/officer/OfficerFeedSlots.h"

// The screen on which the player gives officers away to raise the level of an active formation
class OfficerFormationUpgradeScene : public PagedScreen {
public:
    static engine::Ref<OfficerFormationUpgradeScene> create(int order) { return engine::createNode<OfficerFormationUpgradeScene>(order); }
    using PagedScreen::init;
    bool init(int order);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    OfficerFormation* formation() const { return OfficerSystem::instance().getOfficerFormationByOrder(m_order); }
    int neighbour(int step) const; // number of the next (1) or previous (-1) active formation; 0: none
    void turn(int step);
    void officerFormationUpgrade();
    void flushOfficerFormation();
    void flushOfficerProgress();

    int m_order = 1;
    engine::Ref<engine::Node> m_content;
    engine::Ref<OfficerFeedSlots> m_slots;
    engine::Ref<engine::ProgressBar> m_learned;
    engine::Ref<engine::ProgressBar> m_toLearn; // progress bar that also counts what the officers in the slots would bring
};
