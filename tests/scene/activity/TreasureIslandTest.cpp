/*
 * Plays the treasure island, a round of squares on which dice move a swimmer to chests, money, a
 * tunnel, a market and a game of rock, paper, scissors. The fixture sets the swimmer's square on
 * the server before the island opens, and a gold die with a known number then brings him to the
 * square that a test is about. Other tests refuse requests, cut the line or end the activity at
 * awkward moments. The last one plays at random and compares the client's record with a newly
 * requested one after each step.
 */
#include "server/activities/TreasureIsland.h"
#include "client/ClientHelpers.h"
#include "common/ClientPort.h"
#include "common/ServerPort.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/activity/TreasurIslandManager.h"
#include "scene/activity/TreasurIsland_Rank.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/activities/Calendar.h"
#include "server/mail/MailboxState.h"
#include "stage/Block.h"
#include "stage/Device.h"
#include "stage/PlayerStage.h"

#include <algorithm>
#include <random>

using engine::make;
using practice::PlayerState;
using practice::TreasureIslandState;
using testing::Contains;
using testing::Not;

namespace {

class TreasureIslandTest : public PlayerStage {
protected:
    static constexpr engine::Point die { 72, 80 }, goldDie { 192, 80 };

    TreasureIslandTest()
    {
        // The dice are set before the client asks, so its first record already has all five.
        edit([](TreasureIslandState& state) { state.dice = 5; });
        askWhatIsOn();
    }

    void edit(const std::function<void(TreasureIslandState&)>& change)
    {
        game.server.edit("anna", [&](PlayerState& anna) { change(anna.part<practice::TreasureIslandState>()); });
    }
    void openIsland() { open("TreasurIslandScene"); }
    // Throws a gold die that shows 1, which is chosen at first.
    void swimOne()
    {
        // A tap on the gold die only opens the choice of its number. The throw and the swim of one
        // square need the 3.3 seconds.
        tap(goldDie);
        settle();
        choose("Throw");
        pass(3.3f);
    }
    void reachMarket()
    {
        game.server.edit("anna", [](PlayerState& anna) { anna.give({ AwardObj::Gems, 50000 }); });
        // The market is on square 14, one beyond this, and the gems given above have been heard of
        // before the swim starts.
        edit([](TreasureIslandState& state) { state.cell = 13; });
        openIsland();
        hearNews();
        swimOne();
        ASSERT_TRUE(waitFor("The island's market"));
    }
    bool isShown(const std::string& text) const { return std::ranges::count(texts(), text) > 0; }
    // Counts the events that should open a pane with a find, so that the last test can compare
    // their number with the panes it sees. The inherited method runs first and keeps its own
    // record of events.
    void change(engine::Object* source, int code) override
    {
        PlayerStage::change(source, code);
        // A round of hands adds 1 if it was won and 0 otherwise.
        if (code == TreasurIslandManager::eventHands)
            finds += island().getHands().isWon;
        // The sum before += is a single yes or no, so a move adds at most 1, even if it brings
        // several awards.
        if (code == TreasurIslandManager::eventMove)
            finds += island().getMove().adventure == TreasurIslandManager::GoldDie || !island().getMove().find.awards.empty();
    }
    void confirmAll()
    {
        // Stops at a failure too. A notice that can't be closed would otherwise keep this loop
        // going without end.
        while (isShown("Notice") && !HasFailure())
            choose("Confirm");
    }
    void leave()
    {
        pressBack();
        confirmAll();
    }
    // Does one thing that the present screen allows, chosen by draw. The order of the draws
    // decides the whole course of the random test, so an additional draw here changes all that
    // follows.
    void doSomething(const std::function<int(int)>& draw, bool isRefused)
    {
        // Sets the refusal directly before the order that it should hit, so that opening a choice
        // or leaving doesn't use it up.
        auto send = [&](const std::function<void()>& order) {
            if (isRefused)
                game.server.misbehave(practice::Fault::Refuse, 1, ServerPort::activity);
            order();
        };
        // Looked up once, before any tap changes the screen. At the market he buys in three cases
        // out of four if he can and otherwise leaves, and he leaves the hands in one case out of
        // four. The three hands lie at 144, 320 and 496.
        const bool playsHands = isShown("Rock, paper, scissors"), isAtMarket = isShown("The island's market");
        if (isAtMarket && isShown("Buy") && draw(4)) {
            choose("Buy");
            send([this] { tapOn("Confirm"); });
        } else if (isAtMarket || (playsHands && draw(4) == 0))
            leave();
        else if (playsHands)
            send([&] { tap({ 144.f + 176.f * static_cast<float>(draw(3)), 320 }); });
        else if (draw(2))
            send([this] { tap(die); });
        else {
            tap(goldDie);
            settle(0.5f);
            // The six numbers lie in two rows of three, at 175, 319 and 463 across. The braces
            // make the two draws happen from left to right, which a plain function call wouldn't
            // promise.
            tap({ 175.f + 144.f * static_cast<float>(draw(3)), draw(2) ? 550.f : 420.f });
            send([this] { tapOn("Throw"); });
        }
    }
    // Lets the activity go on for longer than its half an hour.
    void prolong()
    {
        constexpr int rest = 900;
        // Both sides need the new time: the realm's calendar starts again now, and the client's
        // own entry gets 900 more seconds without asking.
        game.server.edit(
            "anna", [](PlayerState& anna) { anna.realm->part<practice::CalendarState>().begunAt = client::currentTimeSeconds(); });
        EfficientPromotionsHandler::find(TreasurIslandManager::type)->setTime(client::currentRectifiedTimeSeconds() + rest);
    }
    void overtakeWith(const std::string& rival)
    {
        TreasureIslandState ahead;
        // The rival gets the same round and one lap more than Anna, with everything else at its
        // default. It takes two edits, as the first one only reads her state.
        edit([&ahead](TreasureIslandState& state) { ahead = { .round = state.round, .laps = state.laps + 1 }; });
        game.server.edit(rival, [&ahead](PlayerState& other) { other.part<practice::TreasureIslandState>() = ahead; });
    }
    // Asks the server for the activity's record, as the board does when it opens
    engine::Ref<TreasurIslandManager> askAnew()
    {
        constexpr int command = 50;
        // The reply is read into a manager of its own, so the record that the game uses stays as
        // it is and can be compared. The request and the answer live in this function, which
        // therefore waits until the answer is there.
        auto answer = make<Answer>();
        client::IoBuffer request;
        request.writeByte(command);
        client::dataAccessHandler()->access(Global::connect.get(), ServerPort::activity, &request, answer.get(), 0);
        EXPECT_TRUE(runUntil([&] { return answer->isThere; }));
        EXPECT_EQ(answer->failure, "");
        auto told = make<TreasurIslandManager>();
        told->bytesInitRead(&answer->reply);
        return told;
    }
    static auto stateOf(const TreasurIslandManager& record)
    {
        // Puts the values that client and server must agree on into a tuple, so that one
        // comparison covers them all.
        return std::tuple(record.getCraps(), record.getGlodCraps(), record.getCurGridIndex(), record.getWishesTimes(), record.getCurCount(),
            record.getRanking());
    }

    int finds = 0; // how many finds the server has told since the player last saw one
    static TreasurIslandManager& island() { return *ActivityManager::find<TreasurIslandManager>(); }
};

} // namespace

TEST_F(TreasureIslandTest, TheSwimmerMeetsWhatLiesOnHisSquare)
{
    edit([](TreasureIslandState& state) {
        state.cell = 20; // the square before the one with the gold die
        state.goldDice = 3;
        state.wishes = 2;
    });
    openIsland();
    swimOne();
    closePane();
    EXPECT_EQ(island().getGlodCraps(), 3) << "one thrown, one found";
    EXPECT_THAT(texts(), Contains("Wishes: 2")) << "they wait for a treasure";

    swimOne(); // swims to the square with a chest
    closePane();
    EXPECT_THAT(texts(), Not(Contains("Wishes: 2")));
    // The sum of three resources is compared, so the test needn't know which of them the square
    // gives.
    const auto owned = player().getResource(5) + player().getResource(1) + player().getResource(4);
    swimOne(); // swims to the square with money
    closePane();
    hearNews();
    EXPECT_GT(player().getResource(5) + player().getResource(1) + player().getResource(4), owned);
    // Three dice, three throws and one found: 3 - 3 + 1 = 1.
    EXPECT_EQ(island().getGlodCraps(), 1);
    EXPECT_EQ(island().getCurGridIndex(), 23);
}

TEST_F(TreasureIslandTest, TheTunnelLeadsToItsOtherEnd)
{
    edit([](TreasureIslandState& state) { state.cell = 9; });
    openIsland();
    swimOne();
    // One square from 9 is 10, where the tunnel begins, and 7 further is 17.
    EXPECT_EQ(island().getCurGridIndex(), 17);
    EXPECT_THAT(texts(), Contains("Through the tunnel, 7 squares ahead!"));
}

TEST_F(TreasureIslandTest, TheMarketSellsOneThing)
{
    reachMarket();
    // What the market offers has to survive a login before anything is bought.
    logInAnew();
    settle();
    choose("Buy");
    choose("Confirm");
    EXPECT_THAT(texts(), Contains("Bought"));
    EXPECT_THAT(texts(), Contains("Hands full"));
    EXPECT_THAT(texts(), Not(Contains("Buy")));
}

TEST_F(TreasureIslandTest, TheMarketOpensAlsoIfTheLineIsCutOnTheWayThere)
{
    edit([](TreasureIslandState& state) { state.cell = 13; });
    openIsland();
    tap(goldDie);
    settle();
    choose("Throw");
    // The line goes right after the throw, while he is still swimming, so the market can't rely on
    // the way having been shown to its end.
    logInAnew();
    pass(3);
    EXPECT_THAT(texts(), Contains("The island's market"));
}

TEST_F(TreasureIslandTest, TheMarketClosesIfNobodyKnowsWhetherItHasSoldSomething)
{
    reachMarket();
    settle();
    choose("Buy");
    // The purchase may or may not have gone through, so offering it again could sell a second
    // thing.
    loseTheAnswer([this] { tapOn("Confirm"); }, ServerPort::activity);
    settle();
    EXPECT_THAT(texts(), Not(Contains("Buy")));
}

TEST_F(TreasureIslandTest, TheRankingStaysWhereThePlayerReadsIt)
{
    constexpr int news = 103, places = 30;
    game.server.addAccount("bob", "bob", { "Bob" });
    // Writes the news as the client reads it: the command, the player's own entry, the number of
    // places, then the places. Bob is the last of the 30, so he can be tapped only if the list is
    // at its end.
    auto tell = [this](int own) {
        Block ranking;
        auto write = [&ranking](int rank, const std::string& name) { ranking.b(rank).t(name).i(1, client::currentTimeSeconds()); };
        ranking.b(news);
        write(own, "Anna");
        ranking.b(places);
        for (int rank = 1; rank <= places; ++rank)
            write(rank, rank == places ? "Bob" : "Captain " + std::to_string(rank));
        game.server.push("anna", ClientPort::activity, ranking.buffer);
        hearNews();
        settle(3);
    };
    openIsland();
    engine::createNode<TreasurIsland_Rank>()->slideIn();
    settle();
    tell(40);
    // Several drags, as one isn't enough to be sure of the end of 30 places.
    for (int i = 0; i < 4; ++i)
        drag({ 320, 200 }, { 320, 800 });
    settle();
    // The new rank makes the list change while it is scrolled down, which must not send it back to
    // its top.
    tell(41);
    choose("Bob");
    EXPECT_THAT(texts(), Contains("Alliance")) << "his card opens, since the list has stayed at its end";
}

TEST_F(TreasureIslandTest, ARefusedThrowCostsNothingAndTheDieCanBeThrownAgain)
{
    openIsland();
    game.server.misbehave(practice::Fault::Refuse, 1, ServerPort::activity);
    tap(die);
    settle();
    choose("Confirm");
    // The client must not take off the die before the server has agreed.
    EXPECT_EQ(island().getCraps(), 5);
    tap(die);
    settle();
    EXPECT_EQ(island().getCraps(), 4);
}

TEST_F(TreasureIslandTest, RefusedHandsComeBack)
{
    // One square further, on 4, the game of hands waits.
    edit([](TreasureIslandState& state) { state.cell = 3; });
    openIsland();
    swimOne();
    ASSERT_TRUE(waitFor("Choose your hand"));
    settle();
    game.server.misbehave(practice::Fault::Refuse, 1, ServerPort::activity);
    const engine::Point rock { 144, 320 };
    tap(rock);
    settle();
    choose("Confirm");
    // The number of events must keep up with the rounds. If a tap brings no answer, they differ,
    // the loop ends and the test fails instead of tapping on for nothing.
    for (int round = 0; round < 100 && countEvents(TreasurIslandManager::eventHands) == round; ++round) {
        tap(rock);
        settle(0.2f);
        pass(3);
        if (island().getHands().isWon)
            return closePane();
    }
    FAIL() << "nobody loses that often";
}

TEST_F(TreasureIslandTest, WhoHasWonWithoutHearingOfItIsNotKeptAtTheHands)
{
    edit([](TreasureIslandState& state) { state.cell = 3; });
    openIsland();
    swimOne();
    ASSERT_TRUE(waitFor("Choose your hand"));
    settle();
    // The server has finished the game while the client still shows it, as after a lost reply. Its
    // refusals are all that the client hears, and after the second one it must close the hands.
    edit([](TreasureIslandState& state) { state.playsHands = false; });
    for (int refusal = 0; refusal < 2; ++refusal) {
        tap({ 144, 320 });
        settle();
        choose("Confirm");
    }
    settle();
    EXPECT_THAT(texts(), Not(Contains("Choose your hand")));
}

TEST_F(TreasureIslandTest, WhenItEndsDuringAThrowTheScreenWaitsForWhatItBrings)
{
    // The next square, 22, has a chest, so there is a find to wait for.
    edit([](TreasureIslandState& state) { state.cell = 21; });
    openIsland();
    tap(goldDie);
    settle();
    choose("Throw");
    // Sets the end to the present moment while the swimmer is on his way. The screen has to stay
    // until the pane with the find has been closed.
    EfficientPromotionsHandler::find(TreasurIslandManager::type)->setTime(client::currentRectifiedTimeSeconds());
    pass(2);
    EXPECT_THAT(texts(), Contains("Treasure island"));
    pass(3);
    closePane();
    pass(2);
    EXPECT_THAT(texts(), Not(Contains("Treasure island")));
}

TEST_F(TreasureIslandTest, WhenItEndsTheChoiceOfTheGoldDieClosesToo)
{
    openIsland();
    tap(goldDie);
    settle();
    ASSERT_THAT(texts(), Contains("The gold die"));
    EfficientPromotionsHandler::find(TreasurIslandManager::type)->setTime(client::currentRectifiedTimeSeconds());
    // Drops the ended activity at once, with the choice still open above the island. Both have to
    // go.
    EfficientPromotionsHandler::dropEnded();
    settle();
    EXPECT_THAT(texts(), Not(Contains("The gold die")));
    EXPECT_THAT(texts(), Not(Contains("Treasure island")));
}

TEST_F(TreasureIslandTest, TheBestSwimmersGetTheirPrizesByMail)
{
    edit([](TreasureIslandState& state) {
        state.laps = 100;
        state.lapAt = client::currentTimeSeconds();
    });
    openIsland();
    EXPECT_THAT(texts(), Contains("Rank 1"));
    game.server.edit("anna", [](PlayerState& anna) {
        anna.realm->part<practice::CalendarState>().begunAt -= 1000; // moves the time into the pause between two rounds
        // Lets the realm deal with the end of the round, which is when the prizes are sent.
        anna.realm->advance(client::currentTimeSeconds() + 1);
    });
    logInAnew();
    pass(2);
    EXPECT_THAT(texts(), Not(Contains("Treasure island")));
    // Exactly one mail, so the prize must neither be missing nor come again with the login.
    game.server.edit(
        "anna", [](PlayerState& anna) { EXPECT_EQ(std::ranges::count(mailsOf(anna), "Treasure island", &practice::MailState::title), 1); });
}

// The player throws dice, plays rock, paper, scissors, buys and is refused, while lines are cut and a rival overtakes
// him. After each step, the game has to know the same as the server, and each find has to be shown once.
TEST_F(TreasureIslandTest, TheGameAndTheServerNeverDisagree)
{
    // The fixed seed gives the same game in each run, so a failure can be repeated. The
    // generator's numbers are set by the standard, while those of the library's distributions may
    // differ between platforms, hence the plain remainder in draw.
    std::mt19937 chance(7);
    auto draw = [&chance](int limit) { return static_cast<int>(chance() % static_cast<unsigned>(limit)); };
    game.server.addAccount("bob", "bob", { "Bob" });
    game.server.edit("anna", [](PlayerState& anna) {
        anna.give({ AwardObj::Gems, 100000 });
        // Enough dice and gems for 300 steps, so that the game doesn't come to a stop halfway.
        anna.part<practice::TreasureIslandState>().dice = anna.part<practice::TreasureIslandState>().goldDice = 300;
    });
    openIsland();
    constexpr int longerThanAnyRequest = 11'000;
    // Ends at the first failure, since the steps after it would only repeat the same disagreement.
    // The trace names the step.
    for (int thing = 0; thing < 300 && !HasFailure(); ++thing) {
        SCOPED_TRACE(thing);
        prolong();
        if (draw(8) == 0)
            overtakeWith("bob");
        // Of twelve fates, 0 and 1 refuse the order, 2 cuts the line after it, and the others let
        // it through.
        const int fate = draw(12);
        doSomething(draw, fate < 2);
        if (fate == 2)
            logInAnew([&] {
                if (draw(2))
                    hearNews(); // the answer has come, but the player hasn't seen yet what the throw brings
                game.server.dropConnections();
                // Eleven seconds pass at once, so requests from before the cut have run out of
                // time when the login goes on.
                client::advanceClock(longerThanAnyRequest);
            });
        settle(0.1f);
        for (int half = 0; half < 2; ++half) { // long enough for the longest way, in two halves so that no request runs out of time
            pass(5);
            hearNews();
        }
        // One pane for a find and none without. The exchange below sets the count back to 0 for
        // the next step.
        EXPECT_EQ(std::ranges::count(texts(), "Tap anywhere to close"), finds);
        if (std::exchange(finds, 0))
            closePane();
        confirmAll();
        game.server.behave(); // takes back the refusal that the server still has in store if the player ordered nothing
        hearNews(); // news of the player's rank, which the rival may have changed
        // Compared last, when panes and notices are closed and the news has been heard, so nothing
        // on its way can make the two differ.
        EXPECT_EQ(stateOf(island()), stateOf(*askAnew()));
    }
}
