/*
 * Plays a player's rounds on the ladder against a practice server whose state the tests edit
 * directly. An edit touches the server's side alone; a request, a tap or a new login then brings
 * it to the client, where the CrossServerChallenge singleton holds what the screens show. Answers
 * come later, so a test waits with runUntil or waitFor before it checks the singleton or the texts
 * on screen. Counters are mostly compared with values read just before the step, or with those the
 * fixture sets.
 */
#include "common/ClientPort.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/Tell.h"
#include "game/crossserver/CrossServerChallenge.h"
#include "game/crossserver/CrossServerChallengeHandler.h"
#include "server/PlayerState.h"
#include "server/crossserver/LadderState.h"
#include "stage/Device.h"
#include "stage/PlayerStage.h"

#include <set>

using engine::make;
using testing::AllOf;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace {

constexpr int shipSid = 10031;

CrossServerChallenge& ladder() { return CrossServerChallenge::instance(); }

// Anna has a strong fleet, and comes to the ladder for the first time.
class LadderTest : public PlayerStage {
protected:
    LadderTest()
    {
        // Edited before the login, so that the client starts with these values: the 100 tokens
        // here are what the tests later count from.
        game.server.edit("anna", [](practice::PlayerState& state) {
            state.level = 60;
            state.ships = { { shipSid, 5000 } };
            state.resources[practice::PlayerState::Gems] = 1000;
            state.part<practice::LadderState>().tokens = 100;
        });
        logInAnew();
        make<CrossServerChallengeHandler>()->getChallengeData();
        // The tests index into the opponents as soon as the screen is open, so it isn't opened
        // before they have arrived.
        EXPECT_TRUE(runUntil([] { return !ladder().getTheChallengerAIArray().empty(); }));
        open("ServerWarPer");
    }
    void saveFleet()
    {
        choose("Your fleet");
        choose("Change");
        choose("Strongest");
        choose("Save");
        EXPECT_TRUE(runUntil([] { return !ladder().getFleetDic().empty(); }));
        hearNews();
        // Returns to the opponents, which the caller taps next.
        pressBack();
    }
    // Scrolls to the end of a long list: six drags of 500 units each move it by 3000 or more, and
    // nothing checks whether the end is reached.
    void goDown()
    {
        for (int i = 0; i < 6; ++i) {
            drag({ 320, 200 }, { 320, 700 });
            pass(0.7f);
        }
    }
    // The name is a reference into the singleton's array and lasts only until the opponents are
    // replaced. Copy it before a renewal, as OtherOpponentsAreOthers does.
    const std::string& opponent(std::size_t index) { return ladder().getTheChallengerAIArray()[index]->name; }
};

} // namespace

TEST_F(LadderTest, AFleetIsSavedThenFightsAndEarnsPointsAndTokens)
{
    EXPECT_FALSE(ladder().getFleetDic().empty()) << "the strongest one, as long as she has saved none";
    saveFleet();
    tapOn(opponent(2));
    ASSERT_TRUE(waitFor("Challenge"));
    settle();
    tapOn("Challenge");
    ASSERT_TRUE(runUntil([] { return Global::isFighting; }));
    hearNews();
    // The result is booked when the fight begins, so the counters are checked while it is still
    // being shown.
    EXPECT_EQ(ladder().getCurrentChallengeCount(), 1);
    EXPECT_EQ(ladder().getIntegrate(), 10);
    EXPECT_GT(ladder().getToken(), 100);
    EXPECT_GT(ladder().getRank(), 0);
    EXPECT_TRUE(ladder().getTheChallengerAIArray()[2]->isBeaten);
    // Waits up to 200 * 0.5 = 100 seconds for the fight to play through to its spoils.
    for (int i = 0; i < 200 && !isShown("Tokens"); ++i)
        pass(0.5f);
    EXPECT_TRUE(isShown("Tokens")) << "among the spoils";
    expectSameAfterNewLogin();
}

TEST_F(LadderTest, WhoHasSavedNoFleetSendsTheOneThatIsStrongestNow)
{
    static constexpr int left = 30;
    // Far fewer than the fixture's 5000, so a fleet of 30 can only have been put together from the
    // ships she has now.
    game.server.edit("anna", [](practice::PlayerState& state) { state.ships = { { shipSid, left } }; });
    client::IoBuffer payload;
    payload.writeByte(LadderRequest::Enter);
    client::dataAccessHandler()->access(Global::connect.get(), ServerPort::ladder, &payload, make<Answer>().get(), 0);
    hearNews();
    ASSERT_EQ(ladder().getFleetDic().size(), 1u);
    EXPECT_EQ(ladder().getFleetDic().front()->getNum(), left);
}

TEST_F(LadderTest, WhoHasNoShipsIsToldThatNobodyFightsForHim)
{
    game.server.edit("anna", [](practice::PlayerState& state) { state.ships.clear(); });
    make<CrossServerChallengeHandler>()->getChallengeData();
    // Until the old fleet is gone from the client, a tap on the opponent could still send it.
    ASSERT_TRUE(runUntil([] { return ladder().getFleetDic().empty(); }));
    tapOn(opponent(2));
    ASSERT_TRUE(waitFor("Challenge"));
    settle();
    choose("Challenge");
    EXPECT_THAT(texts(), Contains("Nobody fights for you here yet. Save ships under \"Your fleet\" first."));
    EXPECT_EQ(ladder().getCurrentChallengeCount(), 0);
}

TEST_F(LadderTest, WhatIsPaidForIsPaidOnceEvenIfTheLineIsCut)
{
    auto refreshes = ladder().getFlushCount();
    choose("Renew");
    ASSERT_TRUE(runUntil([&] { return ladder().getFlushCount() == refreshes + 1; }));
    // Read after the renewal, so that only the purchase of a fight counts in the difference.
    auto gems = player().getGemNum();
    choose("More fights");
    EXPECT_THAT(texts(), Contains(HasSubstr("Spend 10 gems")));
    // The server carries out the purchase but its answer is lost, so the client can't know whether
    // it has paid.
    game.server.misbehave(practice::Fault::LoseReply, 1, ServerPort::ladder);
    tapOn("Buy");
    logInAnew([&] { pass(11); });
    EXPECT_EQ(player().getGemNum(), gems - 10);
    EXPECT_EQ(ladder().getChallengeCountLimit(), CrossServerChallenge::freeChallengeCount + 1);
    // The next price has risen from 10 to 20, one step, so the server has counted one purchase.
    EXPECT_EQ(ladder().getAddChallengeCountGemCost(), 20);

    // A copy, since the answer to the exchange may replace the array while its price and propSid
    // are still needed.
    const IntegrateProp good = *ladder().getIntegratePropArray().front();
    make<CrossServerChallengeHandler>()->exChangeIntegrateProp(good.propSid);
    ASSERT_TRUE(runUntil([&] { return ladder().getToken() == 100 - good.price; }));
    EXPECT_EQ(ladder().getIntegrateProp(good.propSid)->bought, 1);
    expectSameAfterNewLogin();
}

TEST_F(LadderTest, NobodyPaysForOpponentsWhomHeCantFightOrHasntSeen)
{
    // So many refreshes leave no free one, so the button shows its price in gems.
    game.server.edit("anna", [](practice::PlayerState& state) { state.part<practice::LadderState>().refreshes = 100; });
    make<CrossServerChallengeHandler>()->getChallengeData();
    ASSERT_TRUE(runUntil([] { return ladder().getFreeFlushChallengerListCount() == 0; }));
    const std::int64_t gems = player().getGemNum();
    const std::string price = std::to_string(CrossServerChallenge::flushChallengerListGemCost); // the button's caption
    tapOn(price);
    ASSERT_TRUE(runUntil([] { return ladder().getFlushCount() == 101; }));
    // Pressed again at once, before the new opponents have settled on screen: the count stays at
    // 101 and no second price is taken.
    choose(price);
    EXPECT_EQ(ladder().getFlushCount(), 101);
    game.server.edit("anna", [](practice::PlayerState& state) { state.part<practice::LadderState>().fights = 100; });
    make<CrossServerChallengeHandler>()->getChallengeData();
    ASSERT_TRUE(runUntil([] { return !ladder().isFightLeft(); }));
    settle();
    choose(price);
    EXPECT_THAT(texts(), Contains("You have no fights left today. Gems buy you another one."));
    EXPECT_EQ(player().getGemNum(), gems - CrossServerChallenge::flushChallengerListGemCost);
}

TEST_F(LadderTest, OtherOpponentsAreOthers)
{
    for (int i = 0; i < 5; ++i) {
        std::set<std::string> before { opponent(0), opponent(1), opponent(2) };
        auto refreshes = ladder().getFlushCount();
        choose("Renew");
        // Waits for the counter and not for new names, so that a repeated opponent fails the check
        // below instead of running into a time-out.
        ASSERT_TRUE(runUntil([&] { return ladder().getFlushCount() == refreshes + 1; }));
        for (std::size_t place : { 0U, 1U, 2U })
            EXPECT_FALSE(before.contains(opponent(place))) << opponent(place);
    }
}

TEST_F(LadderTest, TheRankingGoesOnPageByPage)
{
    choose("Ranking");
    ASSERT_TRUE(waitFor("Show more"));
    EXPECT_THAT(texts(), Not(Contains("21")));
    EXPECT_THAT(texts(), Contains("Unranked"));
    // The first page lacks 21, the second brings it and the third brings 41, as with pages of
    // twenty. The button lies below the entries, hence the scrolling before each tap.
    for (const char* next : { "21", "41" }) {
        goDown();
        tapOn("Show more");
        EXPECT_TRUE(waitFor(next));
    }
}

TEST_F(LadderTest, WhoTurnsThePageWhileTheRankingComesAnewMissesNobody)
{
    choose("Ranking");
    ASSERT_TRUE(waitFor("Show more"));
    goDown();
    // Fired by hand so that the list reloads just as the next page is asked for. Place 21 must
    // still come, not be skipped by the page count.
    fire(CrossServerChallenge::eventReplaced);
    tapOn("Show more");
    settle();
    goDown();
    tapOn("Show more");
    EXPECT_TRUE(waitFor("21"));
}

TEST_F(LadderTest, WhoComesBackToTheRankingStandsWhereHeIsNow)
{
    choose("Ranking");
    EXPECT_THAT(texts(), Contains("Anna").Times(1)) << "above the list";
    choose("Opponents");
    game.server.edit("anna", [](practice::PlayerState& state) { state.part<practice::LadderState>().points = 1'000'000; });
    choose("Ranking");
    // The second Anna is her entry in the list itself, where a million points have put her.
    EXPECT_THAT(texts(), AllOf(Contains("Anna").Times(2), Not(Contains("Unranked"))));
}

// The practice server never closes the ladder, so the test pushes that it is closed.
TEST_F(LadderTest, AClosedLadderTakesNoOrders)
{
    // One byte, three ints, three shorts and a flag. Of the shorts, 9 is the limit and 2 the
    // fights used, which the text below shows as "2 of 9".
    client::IoBuffer push;
    push.writeByte(1);
    for (int number : { 70, 5, 3 })
        push.writeInt(number);
    for (int count : { 9, 2, 7 })
        push.writeShort(count);
    push.writeBoolean(false);
    game.server.push("anna", ClientPort::ladder, push);
    ASSERT_TRUE(waitFor("This round is over."));
    EXPECT_EQ(ladder().getFreeFlushChallengerListCount(), 0);
    EXPECT_THAT(texts(), Contains("Fights used: 2 of 9"));
    choose("More fights");
    EXPECT_THAT(texts(), Not(Contains(HasSubstr("Spend"))));
}
