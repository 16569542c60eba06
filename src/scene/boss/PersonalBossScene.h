#pragma once

#include "game/core/Openable.h"
#include "scene/PagedScreen.h"
#include "scene/arena/FormationPage.h"

// The boss that haunts the player or one of his friends: a page with the boss, one with the strikes against it, and one
// with the player's formation. The boss is PersonalBossDataManager::theBossInfo.
class PersonalBossScene : public PagedScreen, public Openable, public ScrollViewContentProducer {
public:
    void open(engine::Object*) override { initAndSlideIn(); }
    bool init() override;
    void change(engine::Object* source, int code) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

protected:
    engine::Ref<engine::Node> makePage(Page page) override;

private:
    engine::Ref<engine::Node> makeReports();
    void flushReports() const;
    void saveFleet(const FleetPreset& fleets) const;
    void leaveInTime();

    int m_bossId = 0;
    engine::Ref<FormationPage> m_formation;
    engine::Ref<BuildScrollView> m_reports;
    engine::Ref<engine::Node> m_emptySign;
};
