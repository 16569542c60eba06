#pragma once

#include "sample/island/EnemyTroop.h"
#include "scene/PopupScreen.h"

#include <map>
#include <vector>

// An enemy with up to three fleets, one of them at a time.
class MultFleetInfoBorder : public PopupScreen {
public:
    using Troops = std::vector<engine::Ref<CheckPointTroopInfo>>;
    static constexpr int mostGroups = 3;

    // Those of the ruins are drawn from a seed that the server tells.
    static void showRuins(int point);
    static void showGreat(int point, int group);

    bool init() override;
    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void action(client::ActionEvent& event) override;

private:
    static engine::Ref<MultFleetInfoBorder> open();
    void changeFleet(int group);

    std::map<int, Troops> m_groups; // from 1
    int m_point = 0;
};
