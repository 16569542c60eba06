/*
 * Covers activities that run for a set time: the points race with its rankings and prizes, bags on
 * sale, and the gift for inviting a friend. Each test opens a screen, changes the server or lets
 * it fail, and checks that screen and client agree with it afterwards. The race follows a calendar
 * that belongs to the whole realm, so its time is moved on the server, and the client learns of
 * that with a new login. Rewards are checked twice where possible, by the word on the button and
 * by the player's gems.
 */
#include "client/ClientHelpers.h"
#include "common/ServerPort.h"
#include "dialogs/AnimationLayer.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/activity/WarActivity.h"
#include "game/core/Global.h"
#include "game/core/ShareKit.h"
#include "game/core/Tell.h"
#include "game/login/Shared.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/activities/Bags.h"
#include "server/activities/Calendar.h"
#include "server/boss/SeaBosses.h"
#include "server/tasks/Deeds.h"
#include "stage/CutLine.h"
#include "stage/PlayerStage.h"

using practice::Deed;
using practice::PlayerState;
using testing::Contains;
using testing::Not;

namespace {

class TimedActivitiesTest : public PlayerStage {
protected:
    TimedActivitiesTest()
    {
        game.server.edit("anna", [](PlayerState& anna) { anna.give({ AwardObj::Gems, 5000 }); });
        askWhatIsOn();
    }
    // An earlier beginning makes the realm stand later in its calendar, although no clock has
    // moved. The client keeps its old times until it logs in again.
    void moveCalendar(int seconds)
    {
        game.server.edit("anna", [seconds](PlayerState& anna) { anna.realm->part<practice::CalendarState>().begunAt -= seconds; });
    }
};

} // namespace

TEST_F(TimedActivitiesTest, WhatTheServerListsIsReadAsItIsWritten)
{
    constexpr int nian = 1001, promotion = 15, left = 3600;
    game.server.edit("anna", [](PlayerState& anna) {
        // The list is replaced by a single boss that changes in an hour, so the time the client
        // should read is known.
        anna.realm->part<practice::SeaBossesState>().all = { { .sid = nian, .cell = 5, .changesAt = client::currentTimeSeconds() + left } };
    });
    askWhatIsOn();
    ASSERT_TRUE(EfficientPromotionsHandler::find(promotion));
    int now = client::currentRectifiedTimeSeconds();
    // The time is sent and read at slightly different moments, so up to a minute of difference is
    // allowed.
    EXPECT_NEAR(EfficientPromotionsHandler::find(promotion)->getTime(), now + left, 60);
    // A promotion may be over and still be listed as long as its rewards can be taken, so the
    // later of the two times counts.
    for (const auto& one : EfficientPromotionsHandler::m_promotionArray)
        EXPECT_GT(std::max(one->getTime(), one->getAwardTime()), now) << one->getId();
}

TEST_F(TimedActivitiesTest, FightsBringPointsAndStepsTheirRewardsOnce)
{
    open("WarfareScene");
    EXPECT_THAT(texts(), Contains("Next step: 20 points (you have 0)"));
    constexpr engine::Point question { 505, 645 }; // the button with the question mark, which lies on a row that takes taps, too
    tap(question);
    EXPECT_TRUE(waitFor(Global::translate("race_text_1")));
    closePane();
    // Two convoys bring 20 points, which is just what the first step asks for.
    game.server.edit("anna", [](PlayerState& anna) { note(anna, Deed::Convoy, 2); });
    hearNews();
    ASSERT_TRUE(waitFor("Points: 20"));
    tapOn("Arms convoys");
    pass(0.5f);
    ASSERT_THAT(texts(), Contains("Step 1 of 4"));
    const auto gems = player().getGemNum();
    tap({ 541, 122 }); // "Claim" on the first step
    closePane();
    EXPECT_THAT(texts(), Contains("Claimed"));
    hearNews();
    EXPECT_GT(player().getGemNum(), gems);
    logInAnew();
    const auto* race = ActivityManager::find<WarActivity>();
    ASSERT_TRUE(race);
    // After the login this comes from the server's record, which shows that the claim wasn't
    // merely noted on the screen. The numbers 4 and 0 pick the convoys and their first step.
    EXPECT_EQ(race->getOneRewardInfoWithMatchType_RewardType(4, 0)->getStatus(), MilitaryMatchRewardInfo::Claimed);
}

TEST_F(TimedActivitiesTest, BothRankingsOfTheRaceAreThereFromTheFirstLook)
{
    open("WarfareScene");
    tapOn("Personal points");
    ASSERT_TRUE(waitFor("Ranking"));
    choose("Ranking");
    choose("Alliance points");
    EXPECT_TRUE(waitFor("Nobody has any points yet."));
    // The ranking is open during the login, and its text has to be there again afterwards.
    logInAnew();
    settle();
    EXPECT_THAT(texts(), Contains("Nobody has any points yet."));
}

TEST_F(TimedActivitiesTest, ThePlaceInTheRaceBringsItsPrizeWhenItIsOver)
{
    game.server.edit("anna", [](PlayerState& anna) { note(anna, Deed::Convoy, 1); });
    hearNews();
    open("WarfareScene");
    tapOn("Personal points");
    ASSERT_TRUE(waitFor("Your rank"));
    tapOn("Ranking");
    ASSERT_TRUE(waitFor("Rankings"));
    settle(); // waits until no request is on its way, or its failure would be told later

    const auto* race = ActivityManager::find<WarActivity>();
    // Adds two minutes to the time that is left, so that the race is surely over and its prizes
    // are given.
    moveCalendar(race->getEndTime() - client::currentRectifiedTimeSeconds() + 120);
    logInAnew();
    pass(2);
    EXPECT_THAT(texts(), Not(Contains("Personal points"))) << "the fights are over, and both screens with them";
    open("WarfareScene");
    auto isMarked = [this] { // whether any tab of the screen has a mark
        constexpr int mark = 32;
        // Looks at the direct children of the topmost screen. Most parts needn't have a child with
        // this tag, so the node is tested for null before it is asked whether it can be seen.
        return std::ranges::any_of(director.getRunningScene()->getChildren().back()->getChildren(), [](const auto& part) {
            const auto* node = part->getChildByTag(mark);
            return node && node->isVisible();
        });
    };
    EXPECT_TRUE(runUntil(isMarked));
    logInAnew();
    settle();
    // New scores make the screen look at its tabs again, and the mark has to outlast that as long
    // as the prize is waiting.
    fire(WarActivity::eventScores);
    EXPECT_TRUE(isMarked());
    choose("Personal points");
    ASSERT_TRUE(waitFor("Claim"));
    const auto gems = player().getGemNum();
    tapOn("Claim");
    closePane();
    EXPECT_THAT(texts(), Contains("Claimed"));
    // With the prize taken there is nothing left to point at.
    EXPECT_FALSE(isMarked());
    hearNews();
    EXPECT_GT(player().getGemNum(), gems);
}

TEST_F(TimedActivitiesTest, OnlySoManyBagsAreForOne)
{
    // With two already bought, one more purchase uses up her share of this bag.
    game.server.edit("anna", [](PlayerState& anna) { anna.part<practice::BagsState>().bought[1] = 2; });
    open("HotSellBagActivityScene");
    ASSERT_THAT(texts(), Contains("The builder's sack"));
    tapOn("Buy"); // buys the last bag in the list
    closePane();
    EXPECT_THAT(texts(), Contains("0 left for you"));
    hearNews();
    const auto gems = player().getGemNum();
    // A second tap must have no effect: the gems are compared after the news, when a purchase
    // would show.
    tapOn("Buy");
    pass(0.5f);
    hearNews();
    EXPECT_EQ(player().getGemNum(), gems);
}

TEST_F(TimedActivitiesTest, WhoeverInvitesAFriendTakesHisGiftOnce)
{
    open("ShareActivityScene");
    ASSERT_TRUE(waitFor("Share"));
    logInAnew([] { // the line can be cut while another program has the screen
        // The line goes before the result of the sharing comes in, so the report can't leave at
        // once and has to be made up for after the login.
        cutLine();
        ::Shared::instance()->shareResultHandler(ShareKit::Success, nullptr);
    });
    ASSERT_TRUE(waitFor("Claim"));
    settle();
    tapOn("Claim");
    closePane();
    EXPECT_TRUE(waitFor("Claimed"));
}

TEST_F(TimedActivitiesTest, AnInvitationCountsAtOnceThoughItsReportGotNoAnswer)
{
    open("ShareActivityScene");
    ASSERT_TRUE(waitFor("Share"));
    game.server.misbehave(practice::Fault::LoseReply, 1, ServerPort::achievement);
    logInAnew([this] {
        ::Shared::instance()->shareResultHandler(ShareKit::Success, nullptr);
        // Waits long enough for the unanswered report to run out of time while the new login is
        // under way.
        pass(11);
    });
    EXPECT_TRUE(waitFor("Claim"));
    pass(2);
    // The layer must not stay on the screen once the lost report has been dealt with.
    EXPECT_FALSE(AnimationLayer::instance()->isVisible());
}

TEST_F(TimedActivitiesTest, WithoutItsRecordOrAnAnswerAScreenGoesAgain)
{
    // Without its record the screen has nothing to show, so it should close itself instead of
    // staying empty.
    game.server.misbehave(practice::Fault::Refuse, 1, ServerPort::activity);
    open("HotSellBagActivityScene");
    EXPECT_THAT(texts(), Not(Contains("Full sacks")));

    open("WarfareScene");
    ASSERT_THAT(texts(), Contains("The points race"));
    moveCalendar(900); // moves the time into the pause between two rounds
    logInAnew();
    pass(1);
    EXPECT_THAT(texts(), Not(Contains("The points race")));
}
