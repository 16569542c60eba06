#include "engine/touch/KeyDispatcher.h"
#include "game/core/Openable.h"
#include "scene/ship/FleetEquipmentScene.h"
#include "server/PlayerState.h"
#include "stage/PlayerStage.h"

using engine::make;

// The tip of a piece is a plain node, that of a toolbox is a pane. Both close with the workshop.
TEST_F(PlayerStage, OnePressOfTheBackKeyClosesTheWorkshopWithItsTip)
{
    game.server.addAccount("admiral", "admiral", { "Admiral" }, practice::PlayerState::veteran);
    logIn("admiral");
    const std::size_t before = director.getRunningScene()->getChildrenCount();
    for (int store : { 1, FleetEquipmentScene::expPropStore }) {
        SCOPED_TRACE(store);
        openScreen("FleetEquipmentScene", make<engine::Integer>(store).get());
        pass(1);
        ASSERT_EQ(director.getRunningScene()->getChildrenCount(), before + 1);
        tap({ 73, 660 });
        pass(1);
        ASSERT_EQ(director.getRunningScene()->getChildrenCount(), before + 2);
        director.getKeyDispatcher().back();
        pass(1);
        EXPECT_EQ(director.getRunningScene()->getChildrenCount(), before);
    }
}
