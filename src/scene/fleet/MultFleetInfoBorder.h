#pragma once

#include "sample/island/EnemyTroop.h"
#include "scene/PopupScreen.h"

#include <map>
#include <vector>

// A panel that shows an enemy's fleets, up to three, one at a time.
class MultFleetInfoBorder : public PopupScreen {
public:
    using Troops = std::vector<engine::Ref<CheckPointTroopInfo>>;
    static constexpr int mostGroups = 3;

    // Asks the server for the seed from which the game works out the enemy's ships.
    static void showRuins(int point);
    static void showGreat(int point, int group);

    bool init() override;
    void action(client::ActionEvent& event) override;

private:
    static engine::Ref<MultFleetInfoBorder> open();
    void changeFleet(int group);

    std::map<int, Troops> m_groups; // by the number of the fleet, from 1
    int m_point = 0;
};
