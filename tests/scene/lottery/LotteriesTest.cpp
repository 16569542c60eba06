/*
 * Draws, spins and collects on the lottery screens, and compares what they show with the player's
 * gems, coins and records. LotteryStage sets up Anna's level and means on the server; a test that
 * needs another state edits it there and logs in anew, because the client learns of it only that
 * way. Most tests then follow one path: press the button, let the animation pass, close the pane
 * with the prize, check the state. Many finish with expectSameAfterNewLogin, which would reveal a
 * client that has drifted away from the server.
 */
#include "engine/file/Settings.h"
#include "engine/text/Label.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/lottery/JigSaw.h"
#include "game/lottery/LotteryActivity.h"
#include "game/lottery/LottoHandler.h"
#include "game/lottery/LuckyLottoRecord.h"
#include "scene/lottery/LotteryStage.h"
#include "server/lottery/LotteryState.h"
#include "server/welfare/WelfareState.h"

using LotteriesTest = LotteryStage;

// A draw has two steps, the order and the choice of a box, and the answer to each is lost once.
// The server has carried them out all the same, so the client must move from waiting to not
// waiting as if it had heard the answers.
TEST_F(LotteriesTest, ADrawWaitsForItsBoxThroughLostAnswersAndNewLogins)
{
    open("DailyLotto");
    EXPECT_THAT(texts(), Contains("Free"));
    loseTheAnswer([this] { tapOn("Draw"); });
    EXPECT_TRUE(LottoHandler::isWaiting(LottoHandler::Low));
    EXPECT_FALSE(LottoHandler::isFree(LottoHandler::Low));
    EXPECT_THAT(texts(), Contains("Open one of the nine boxes!"));
    pass(3);
    loseTheAnswer([this] { tap({ 320, director.getDesignSize().height - 362 }); });
    EXPECT_FALSE(LottoHandler::isWaiting(LottoHandler::Low));
    EXPECT_THAT(texts(), Not(Contains("Open one of the nine boxes!")));
    expectSameAfterNewLogin();
}

TEST_F(LotteriesTest, OneBoxIsOpenedAndItsPrizeIsThePlayers)
{
    // No free draw is left and a single prop 6001 remains, which serves as a ticket. The other
    // props go, so that nothing else can affect the count.
    game.server.edit("anna", [](PlayerState& anna) {
        anna.part<practice::WelfareState>().freeDraws = 1;
        anna.props.clear();
        anna.props[6001] = 1;
    });
    logInAnew();
    open("DailyLotto");
    const auto gems = player().getGemNum();
    for (int tickets : { 1, 0 }) {
        choose("Draw");
        pass(2);
        tap({ 134, director.getDesignSize().height - 222 });
        ASSERT_NO_FATAL_FAILURE(closePane());
        pass(1);
        hearNews();
        EXPECT_EQ(player().getPropNum(6001), 0);
        // The ticket pays for the first draw and ten gems pay for the second. Both rounds compare
        // with the gems held before the first.
        EXPECT_EQ(player().getGemNum(), tickets ? gems : gems - 10);
    }
    expectSameAfterNewLogin();
    ASSERT_THAT(texts(), Contains("Daily lottery"));
    pressBack();
    EXPECT_THAT(texts(), Not(Contains("Daily lottery")));
}

TEST_F(LotteriesTest, ADaysSpinsAreCountedAndPaid)
{
    // One spin below the limit of ten, so that a single spin reaches it.
    game.server.edit("anna", [](PlayerState& anna) { anna.part<practice::LotteryState>().luckDraws = 9; });
    logInAnew();
    open("DailyLuckLotto");
    ASSERT_THAT(texts(), Contains("Spins used: 9/10"));
    choose("Spin");
    pass(longestSpin);
    ASSERT_NO_FATAL_FAILURE(closePane());
    EXPECT_THAT(texts(), Contains("Spins used: 10/10"));
    expectSameAfterNewLogin();
    choose("Spin"); // the button is switched off
    // The second press changes nothing: the count stays at 10 and doesn't become 11.
    EXPECT_EQ(player().getLuckDrawCount(), 10);
}

TEST_F(LotteriesTest, SpinsAreRedOnlyWhereNoneIsLeftThoughThePrizesHaventCome)
{
    openScreen("DailyLuckLotto");
    // The screen opened last is the last child of the scene. Its label is looked at before settle,
    // while the prizes are still on their way.
    const auto& wheel = *director.getRunningScene()->getChildren().back();
    constexpr int spins = 6;
    EXPECT_EQ(wheel.getChildren().back()->getChildByTag<engine::Label>(spins)->getColor(), Global::globalGreen);
    settle();
}

TEST_F(LotteriesTest, AnOpenWheelShowsThePrizesOfTheLevelThatANewLoginTells)
{
    // The edit alone changes only the server; the login brings the new level to the client, and
    // settle waits for the requests that follow.
    auto reachLevel = [this](int level) {
        game.server.edit("anna", [level](PlayerState& anna) { anna.level = level; });
        logInAnew();
        settle();
    };
    auto stage = engine::make<engine::Integer>(3);
    for (const char* wheel : { "DailyLuckLotto", "DailyLuckLotto_S" }) {
        SCOPED_TRACE(wheel);
        reachLevel(30);
        open(wheel, stage.get());
        ASSERT_THAT(texts(), Contains("x4"));
        // The wheel stays open during this login, so it has to replace its prizes by itself: x4 at
        // level 30 becomes x6 at level 45.
        reachLevel(45);
        EXPECT_TRUE(waitFor("x6"));
        EXPECT_THAT(texts(), Not(Contains("x4")));
        pressBack();
    }
}

TEST_F(LotteriesTest, AWheelWinsWhatItShowsAlsoWhenItsRecordIsReadAnew)
{
    for (bool isActivity : { true, false }) {
        SCOPED_TRACE(isActivity);
        open("DailyLuckLottoROA", isActivity ? ActivityManager::find(LotteryActivity::type) : nullptr);
        for (int spin = 0; spin < 5; ++spin) {
            // Looked up again for each spin, as the new login after the third one can replace the
            // record.
            const LotteryROA_Manager* lottery = LotteryActivity::lottery(isActivity);
            ASSERT_TRUE(lottery);
            auto stock = [&] { return lottery->getIsUseGem() ? player().getGemNum() : player().getHonourCoinNum(); };
            const auto before = stock();
            const int cost = lottery->getCost();
            choose("Spin");
            pass(longestSpin);
            hearNews();
            const std::string currency = lottery->getIsUseGem() ? "Gems" : "Doubloons";
            // The stock after the spin has lost the cost and gained the prize, so the cost is
            // added again. With 500 before, a cost of 20 and 530 afterwards, the pane must say
            // x50.
            EXPECT_THAT(texts(), Contains("You receive " + currency + " x" + std::to_string(stock() - before + cost)));
            ASSERT_NO_FATAL_FAILURE(closePane());
            if (spin == 2) {
                // The multipliers are copied before the login and compared after it. If their
                // order changed, the light could stop on a cell that doesn't show the prize.
                const std::vector<float> order = lottery->getMultipliers();
                logInAnew();
                settle();
                EXPECT_EQ(LotteryActivity::lottery(isActivity)->getMultipliers(), order);
            }
        }
        EXPECT_THAT(texts(), Contains("Spins used: 5/5"));
        // The two wheels end by different events, and the open screen must close on its own.
        fire(isActivity ? LotteryActivity::eventOver : LotteryROA_Manager::eventOver);
        pass(1);
        EXPECT_THAT(texts(), Not(Contains("Spins used: 5/5")));
    }
    expectSameAfterNewLogin();
}

TEST_F(LotteriesTest, ASpinIsShownAlsoWhenTheWheelIsOverMeanwhile)
{
    open("DailyLuckLottoROA", ActivityManager::find(LotteryActivity::type));
    tapOn("Spin");
    // The order matters: the spin is requested first, then the wheel's record ends, and only then
    // does settle let the answer in. The prize must still be shown before the screen goes.
    client::IoBuffer over;
    over.writeInt(0);
    ActivityManager::find(LotteryActivity::type)->bytesRead(&over);
    fire(LotteryActivity::eventOver);
    settle();
    pass(longestSpin);
    ASSERT_NO_FATAL_FAILURE(closePane());
    EXPECT_THAT(texts(), Not(Contains("The quick wheel")));
}

TEST_F(LotteriesTest, WinningsAreKeptUntilTheLottoIsOver)
{
    auto price = engine::make<engine::Integer>(60);
    open("LuckyLottoScene", price.get());
    tapOn("Draw");
    ASSERT_NO_FATAL_FAILURE(closePane());
    EXPECT_THAT(texts(), Contains("Draws left today: 19/20"));
    ASSERT_EQ(LuckyLottoRecord::instance().getRecords().size(), 1);
    // Kept as a plain number, because the new login may rebuild the records.
    const int won = LuckyLottoRecord::instance().getRecords().front()->itemSid;
    expectSameAfterNewLogin();
    ASSERT_EQ(LuckyLottoRecord::instance().getRecords().size(), 1);
    EXPECT_EQ(LuckyLottoRecord::instance().getRecords().front()->itemSid, won);
    // A record with a zero byte takes the lotto off the list of promotions. The login after it
    // must then drop the winnings that the earlier login had to keep.
    client::IoBuffer nothing;
    nothing.writeByte(0);
    EfficientPromotionsHandler::byteReadData(&nothing);
    logInAnew();
    EXPECT_TRUE(LuckyLottoRecord::instance().getRecords().empty());
}

TEST_F(LotteriesTest, AWholeChartIsHandedInForItsTreasure)
{
    // The numbers count the pieces of the nine kinds. Eight of them aren't zero, hence "8/9", and
    // the missing ninth keeps the chart from being claimed.
    game.server.edit("anna", [](PlayerState& anna) { anna.part<practice::LotteryState>().picture = { 2, 1, 3, 1, 1, 1, 1, 1, 0 }; });
    open("JigSawActivityScene");
    EXPECT_THAT(texts(), Contains("8/9"));
    tapOn("Claim");
    pass(0.5f);
    EXPECT_THAT(texts(), Contains("Some pieces are still missing."));
    pass(3);
    choose("Draw 10");
    pass(4);
    // After ten draws the client has added the pieces itself; its counts must match the server's
    // kind by kind.
    game.server.edit(
        "anna", [](PlayerState& anna) { EXPECT_EQ(anna.part<practice::LotteryState>().picture, JigSaw::instance().getCounts()); });
    // One piece of each kind makes one whole chart. Claiming it takes one from each, which leaves
    // 1, 0, 2 and six zeros: two kinds, hence "2/9".
    game.server.edit("anna", [](PlayerState& anna) { anna.part<practice::LotteryState>().picture = { 2, 1, 3, 1, 1, 1, 1, 1, 1 }; });
    logInAnew(); // the screen now shows the pieces that the server has
    settle();
    EXPECT_THAT(texts(), Contains("Whole charts: 1"));
    tapOn("Claim");
    ASSERT_NO_FATAL_FAILURE(closePane());
    EXPECT_THAT(texts(), Contains("2/9"));
    EXPECT_THAT(texts(), Contains("Whole charts: 0"));
    // The request for the pieces is refused this time, and the screen must keep what it showed
    // before.
    game.server.misbehave(Fault::Refuse, 1, ServerPort::activity);
    fire(LoginHandle::eventPlayerReplaced); // lets the screen ask for the pieces again
    settle();
    EXPECT_THAT(texts(), Contains("2/9"));
}
