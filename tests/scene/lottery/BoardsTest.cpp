/*
 * Plays the dice board and the search on the level chart, partly on a bare DiceBoard and partly
 * through the whole screens. Throws and searches are shown over time, so the tests let that time
 * pass before they close the pane with the prizes. Those that change the player's record end by
 * comparing it with the one after a new login.
 */
#include "game/activity/ActivityManager.h"
#include "game/activity/DiceActivity.h"
#include "game/activity/LevelQuestActivity.h"
#include "scene/lottery/DiceBoard.h"
#include "scene/lottery/LotteryStage.h"
#include "server/lottery/LotteryState.h"

namespace {

const DiceActivity& dice() { return *ActivityManager::find<DiceActivity>(); }

class BoardsTest : public LotteryStage {
protected:
    static constexpr float aThrow = 6, tenThrows = 12;
};

} // namespace

TEST_F(BoardsTest, TheShipGoesOnWithTheFirstSquareBehindTheLast)
{
    open("ActivityLuckyRouletteScene"); // loads the pictures that the board needs
    // The squares form a ring with one square fewer than the array has entries, and square 0
    // follows the last one. From squares - 2, a throw of 3 ends on 1; from squares - 3, the throws
    // 3, 6 and 1 pass 0 and 6 and end on 7.
    const int squares = static_cast<int>(DiceActivity::diceActivityPointArray.size()) - 1;
    auto board = DiceBoard::create({ 600, 600 }, dice().getDiceElementList());
    scene->addChild(board);
    const struct {
        int from;
        std::vector<int> throws;
        int to;
    } cases[] { { 0, { 4 }, 4 }, { squares - 2, { 3 }, 1 }, { squares - 3, { 3 }, 0 }, { squares - 3, { 3, 6, 1 }, 7 },
        { squares - 2, { 3, 5 }, 6 } };
    for (const auto& [from, throws, to] : cases) {
        SCOPED_TRACE(from);
        std::vector<int> shown;
        bool hasArrived = false;
        board->setSquare(from);
        board->play(
            throws, [&](int points) { shown.push_back(points); }, [&] { hasArrived = true; });
        // The same time must do for a single throw and for three in a row.
        pass(aThrow);
        EXPECT_TRUE(hasArrived);
        EXPECT_EQ(shown, throws);
        EXPECT_EQ(board->getSquare(), to);
    }
}

TEST_F(BoardsTest, WhoLooksAheadIsNotTakenBackToHisShipByNews)
{
    open("ActivityLuckyRouletteScene"); // loads the pictures that the board needs
    auto board = DiceBoard::create({ 600, 600 }, dice().getDiceElementList());
    scene->addChild(board);
    board->setSquare(3);
    auto& view = *engine::as<ScrollView>(board->getChildren().front());
    const engine::Point ahead { 0, -900 };
    view.setContentOffset(ahead);
    // News can tell the same square again. Only the scroll offset is checked here, as it must stay
    // where the player has moved it.
    board->setSquare(3);
    EXPECT_EQ(view.getContentOffset(), ahead);
}

// The close button is tapped while the throw is still being shown. The pane with the prize must
// come nevertheless, and only after it may the screen be gone, which the missing "Thrown: 1 of 50"
// shows.
TEST_F(BoardsTest, AThrowIsShownAlsoToWhoWantsToLeaveMeanwhile)
{
    open("ActivityLuckyRouletteScene");
    EXPECT_THAT(texts(), Contains("Thrown: 0 of 50"));
    tapOn("Throw");
    settle(0.1f);
    tap({ 606, director.getDesignSize().height - 32 }); // taps the button that closes the screen
    pass(aThrow);
    EXPECT_EQ(dice().getCurrentCnt(), 1);
    ASSERT_NO_FATAL_FAILURE(closePane());
    EXPECT_THAT(texts(), Not(Contains("Thrown: 1 of 50")));
    expectSameAfterNewLogin();
}

TEST_F(BoardsTest, TenThrowsAreShownOneByOne)
{
    open("ActivityLuckyRouletteScene");
    choose("Throw 10");
    pass(3);
    tap({ 20, 20 }); // too early to close the pane
    pass(tenThrows);
    // Had the early tap closed the pane, this text would be missing now.
    EXPECT_THAT(texts(), Contains("Tap anywhere to continue"));
    EXPECT_EQ(dice().getCurrentCnt(), 10);
    tap({ 20, 20 });
    pass(1);
    EXPECT_THAT(texts(), Not(Contains("Tap anywhere to continue")));
    EXPECT_THAT(texts(), Contains("Thrown: 10 of 50"));
    expectSameAfterNewLogin();
}

TEST_F(BoardsTest, TheCrosshairsFindAnotherPlaceUntilNoSearchIsLeft)
{
    // With 11 of 12 searches used, exactly one is left: the first search must work and the second
    // must not cost a gem.
    game.server.edit("anna", [](PlayerState& anna) { anna.part<practice::LotteryState>().chart.used = 11; });
    logInAnew();
    open("LevelDrawActivityScene");
    const auto* chart = ActivityManager::find<LevelQuestActivity>();
    const int before = chart->getCurrentLevelQuestSid();
    tapOn("Search");
    ASSERT_NO_FATAL_FAILURE(closePane());
    EXPECT_NE(chart->getCurrentLevelQuestSid(), before);
    EXPECT_THAT(texts(), Contains("Searched: 12/12"));
    const auto gems = player().getGemNum();
    choose("Search"); // the button is switched off
    EXPECT_EQ(player().getGemNum(), gems);
    expectSameAfterNewLogin();
}
