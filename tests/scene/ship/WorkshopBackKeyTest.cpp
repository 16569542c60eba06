/*
 * Raises the workshop and then a tip above it by taps, and checks what one press of the back key
 * takes away. The yardstick is the number of children of the running scene: it is noted
 * beforehand, and the workshop and its tip are expected to add one each. Where the count can't
 * tell enough, the texts on screen are looked at too.
 */
#include "game/core/Openable.h"
#include "scene/ship/FleetEquipmentScene.h"
#include "server/PlayerState.h"
#include "stage/PlayerStage.h"

using engine::make;

// The tip of a piece is a plain node, that of a toolbox is a pane. Both close with the workshop.
TEST_F(PlayerStage, OnePressOfTheBackKeyClosesTheWorkshopWithItsTip)
{
    logIn("admiral", practice::PlayerState::veteran);
    const std::size_t before = director.getRunningScene()->getChildrenCount();
    for (int store : { 1, FleetEquipmentScene::expPropStore }) {
        SCOPED_TRACE(store);
        openScreen("FleetEquipmentScene", make<engine::Integer>(store).get());
        pass(1);
        ASSERT_EQ(director.getRunningScene()->getChildrenCount(), before + 1);
        tap({ 73, 660 });
        pass(1);
        ASSERT_EQ(director.getRunningScene()->getChildrenCount(), before + 2);
        if (store == 1) { // a toolbox can't be shown to others
            tap({ 494, 283 });
            ASSERT_THAT(texts(), testing::Contains("World"));
            pressBack();
            EXPECT_THAT(texts(), testing::Not(testing::Contains("World")));
            // Still before + 2: this press took only what the tap at (494, 283) had opened.
            ASSERT_EQ(director.getRunningScene()->getChildrenCount(), before + 2);
        }
        pressBack();
        EXPECT_EQ(director.getRunningScene()->getChildrenCount(), before);
    }
}

TEST_F(PlayerStage, OnePressOfTheBackKeyClosesOnlyTheTipOfAPieceToFit)
{
    logIn("admiral", practice::PlayerState::veteran);
    open("FleetEquipmentScene");
    tap({ 120, 720 }); // a free place
    settle();
    EXPECT_THAT(texts(), testing::Contains("Choose a piece to fit"));
    // Counted with the choice already open, so before + 1 below is the tip alone.
    const std::size_t before = director.getRunningScene()->getChildrenCount();
    tap({ 100, 700 }); // a piece's picture
    settle();
    ASSERT_EQ(director.getRunningScene()->getChildrenCount(), before + 1);
    pressBack();
    EXPECT_EQ(director.getRunningScene()->getChildrenCount(), before);
    EXPECT_THAT(texts(), testing::Contains("Choose a piece to fit"));
}
