#pragma once

#include "engine/draw/ProgressBar.h"
#include "sample/officer/OfficerFormation.h"
#include "scene/PagedScreen.h"
#include "scene/officer/OfficerFeedSlots.h"

// An active formation learns from officers who leave the player for it.
class OfficerFormationUpgradeScene : public PagedScreen {
public:
    static engine::Ref<OfficerFormationUpgradeScene> create(int order) { return engine::createNode<OfficerFormationUpgradeScene>(order); }
    using PagedScreen::init;
    bool init(int order);
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void change(engine::Object* source, int code) override;

private:
    OfficerFormation* formation() const { return OfficerSystem::instance().getOfficerFormationByOrder(m_order); }
    int neighbour(int step) const; // the order of the next active one; 0: there is none
    void turn(int step);
    void officerFormationUpgrade();
    void flushOfficerFormation();
    void flushOfficerProgress();

    int m_order = 1;
    engine::Ref<engine::Node> m_content;
    engine::Ref<OfficerFeedSlots> m_slots;
    engine::Ref<engine::ProgressBar> m_learned;
    engine::Ref<engine::ProgressBar> m_toLearn; // with what the chosen ones bring
};
