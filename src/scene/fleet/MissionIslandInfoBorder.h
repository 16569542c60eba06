#pragma once

#include "engine/scene/Node.h"
#include "sample/island/EnemyTroop.h"
#include "sample/island/Fleet.h"

#include <vector>

// The enemy's ships, place by place, before a fight.
class MissionIslandInfoBorder : public engine::Node {
public:
    // In a pane of their own: those of a point of the campaign, or another player's fleet
    static void show(int point);
    static void show(const std::vector<engine::Ref<Fleet>>& fleets);

    bool init() override;

private:
    template <class Fill> static void showPanel(Fill fill);
    void fill(const std::vector<engine::Ref<CheckPointTroopInfo>>& troops);
    void fill(const std::vector<engine::Ref<Fleet>>& fleets);

    engine::Ref<engine::Node> m_root;
};
