#pragma once

#include "game/map/IslandInfo.h"
#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

#include <vector>

// Proposes islands near the player's home at random: some of other players, and some without a player.
class WorldSearchScene : public PopupScreen, public ScrollViewContentProducer {
public:
    static engine::Ref<WorldSearchScene> create() { return engine::createNode<WorldSearchScene>(); }
    bool init() override;

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void action(client::ActionEvent& event) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

    // Whether `a` stands above `b` in the list, because it is the better target.
    static bool isBefore(const IslandInfo& a, const IslandInfo& b);
    static int calculationMile(int cell); // distance from the player's home to the cell

private:
    using Islands = std::vector<engine::Ref<IslandInfo>>;

    void changeGroupData();
    void changeGroup();
    void goToIsland(engine::Object* button);
    static void addPlayerParts(engine::Node& row, const IslandInfo& island);

    engine::Ref<BuildScrollView> m_list;
    Islands m_players;
    Islands m_others;
    Islands m_shown;
};
