#pragma once

#include "scene/alliancebattle/FightPages.h"

// Reports of the battle over the islands, the latest first. The reports of the player's own alliance tell more than those for
// everybody.
class IslandReports : public FightPages {
public:
    static engine::Ref<IslandReports> create(engine::Size size, bool isOfOwn) { return engine::createNode<IslandReports>(size, isOfOwn); }
    using FightPages::init;
    bool init(engine::Size size, bool isOfOwn);
    engine::Ref<engine::Node> createInfoNode(engine::Object* report) override;
    void action(client::ActionEvent& event) override;

private:
    void playFight(int id);

    bool m_isOfOwn = false;
};
