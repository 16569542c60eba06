#pragma once

#include "engine/scene/Node.h"
#include "sample/island/EnemyTroop.h"
#include "sample/island/Fleet.h"

#include <vector>

// A panel that shows the enemy's ships before a fight in the campaign or with another player.
class MissionIslandInfoBorder : public engine::Node {
public:
    // Opens the panel for a point of the campaign.
    static void show(int point);
    static void show(const std::vector<engine::Ref<Fleet>>& fleets);

    bool init() override;

private:
    template <class Fill> static void showPanel(Fill fill);
    void fill(const std::vector<engine::Ref<CheckPointTroopInfo>>& troops);
    void fill(const std::vector<engine::Ref<Fleet>>& fleets);

    engine::Ref<engine::Node> m_root;
};
