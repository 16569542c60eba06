/*
 * Types a column and a row into the screen for moving the island and checks when a number counts:
 * one erased by hand blocks the order, one merely left alone does not.
 */
#include "scene/map/MoveIslandScene.h"
#include "common/ItemSid.h"
#include "common/MapGrid.h"
#include "engine/touch/TextInput.h"
#include "server/PlayerState.h"
#include "stage/PlayerStage.h"

using engine::TextInput;

namespace {

using MoveIslandSceneTest = PlayerStage;

} // namespace

TEST_F(MoveIslandSceneTest, ANumberCountsUntilItIsErased)
{
    constexpr engine::Point columnField { 250, 472 }, rowField { 430, 472 };
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.props[ItemSid::surveyOrders] = 1; });
    logInAnew();
    MoveIslandScene::create()->show();
    settle();
    auto type = [this](engine::Point field, const char* number) {
        tap(field);
        pass(0.5f);
        TextInput::instance().type(number);
    };
    type(rowField, "200");
    type(columnField, "345");
    for (int digits = 0; digits < 3; ++digits)
        TextInput::instance().deleteBackward();
    choose("Set sail");
    ASSERT_THAT(texts(), testing::Contains("Please enter both numbers."));
    choose("Confirm");

    type(columnField, "345");
    type(rowField, ""); // an emptied field keeps its former number
    tapOn("Set sail");
    // The row still holds 200 from the first round. Players count from one and cells from zero, so
    // 345 and 200 lead to column 344 and row 199.
    EXPECT_TRUE(runUntil([] { return player().getIsLandIndex() == MapGrid::indexOf(344, 199); }));
}
