#pragma once

#include "game/map/IslandInfo.h"
#include "scene/PopupScreen.h"
#include "ui/BuildScrollView.h"

#include <vector>

// Islands near the player's home: a few of other players and a few of nobody's, drawn at random.
class WorldSearchScene : public PopupScreen, public ScrollViewContentProducer {
public:
    static engine::Ref<WorldSearchScene> create() { return engine::createNode<WorldSearchScene>(); }
    bool init() override;

    engine::MenuItem::Handler onResolveCCBCCMenuItemSelector(std::string_view name) override;
    void action(client::ActionEvent& event) override;
    engine::Ref<engine::Node> createInfoNode(engine::Object* item) override;

    // The better target comes first.
    static bool isBefore(const IslandInfo& a, const IslandInfo& b);
    static int calculationMile(int cell); // from home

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
