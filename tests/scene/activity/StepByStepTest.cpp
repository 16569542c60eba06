/*
 * Walks along a chart of steps, where finishing one and taking its reward opens the next, while a
 * few points lie beside the way and don't depend on it. The tests choose a place by its name on
 * the chart, act on the screen or on the server, and read the resulting state from the client's
 * manager. News has to be heard between a change on the server and such a reading.
 */
#include "client/ClientHelpers.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/activity/ProgreesivePromotionsManager.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/activities/GemDays.h"
#include "stage/Belongings.h"
#include "stage/PlayerStage.h"

using practice::PlayerState;
using testing::Contains;
using testing::Not;
using Steps = ProgreesivePromotionsManager;

namespace {

class StepByStepTest : public PlayerStage {
protected:
    StepByStepTest() { open("ProgreesivePromotionsScene"); }
    static const Steps& steps() { return *ActivityManager::find<Steps>(); }
    // Makes a new point for the number at each call, so the answer reflects what the manager knows
    // at that moment.
    static Steps::State stateOf(int sid) { return steps().stateOf(*steps().createProgreesivePoint(sid)); }
    void claim()
    {
        tapOn("Claim");
        closePane();
        // The reward reaches the player's belongings with the news, so callers can compare them
        // right after.
        hearNews();
    }
};

constexpr int lighthouse = 101, trader = 102;

} // namespace

TEST_F(StepByStepTest, ALookFinishesTheFirstStepAndItsRewardLeadsToTheNext)
{
    choose("Lookout Hill");
    choose("Go");
    hearNews();
    EXPECT_THAT(texts(), Contains(Global::translate("islandState")));
    EXPECT_EQ(stateOf(1), Steps::Done);
    // Takes away the screen that "Go" has opened, so that the chart can be tapped again.
    director.getRunningScene()->getChildren().back()->removeFromParent();
    choose("Lookout Hill");
    const Belongings before = belongingsOf(player());
    claim();
    EXPECT_EQ(stateOf(1), Steps::Claimed);
    // Taking the reward moves the way on by one step: 2 can be done now, while 3 still has to
    // wait.
    EXPECT_EQ(stateOf(2), Steps::ToDo);
    EXPECT_EQ(stateOf(3), Steps::NotYet);
    EXPECT_NE(differences(before, belongingsOf(player())), "");
    expectSameAfterNewLogin();
}

TEST_F(StepByStepTest, ThoseBesideTheWayAreOpenWhereverThePlayerIs)
{
    choose("Lighthouse");
    claim();
    EXPECT_EQ(stateOf(lighthouse), Steps::Claimed);
    game.server.edit("anna", [](PlayerState& anna) { anna.addVipPoints(10); });
    hearNews();
    EXPECT_EQ(stateOf(trader), Steps::ToDo) << "the points were a gift";
    // Points that were given don't finish this step, but 100 gems bought do.
    game.server.edit("anna", [](PlayerState& anna) { anna.part<practice::GemDaysState>().bought += 100; });
    hearNews();
    EXPECT_EQ(stateOf(trader), Steps::Done);
    choose("Gem trader");
    claim();
    EXPECT_EQ(stateOf(trader), Steps::Claimed);
    // Two claims beside the way have left the way itself at its first step.
    EXPECT_EQ(steps().getCurrentSid(), 1);
}

TEST_F(StepByStepTest, WhatIsNotReachedYetOffersNothing)
{
    choose("Treasure Bay");
    EXPECT_THAT(texts(), Contains("Not yet"));
    // A tap on the words must not open or claim anything.
    choose("Not yet");
    EXPECT_THAT(texts(), Contains("Not yet"));
}

TEST_F(StepByStepTest, TheChartClosesWithThePromotionAlsoUnderAnOpenHarbour)
{
    EfficientPromotionsHandler::renewActivities();
    choose("Treasure Bay");
    // The clock goes one second past the end. Ended promotions are then dropped by an explicit
    // call, and the pass gives the screens time to close.
    client::advanceClock((steps().getPromotionsTime() - client::currentRectifiedTimeSeconds() + 1) * 1000LL);
    EfficientPromotionsHandler::dropEnded();
    pass(1);
    EXPECT_THAT(texts(), Not(Contains("Treasure Bay")));
}
