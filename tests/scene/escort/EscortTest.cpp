/*
 * Sends convoys from one account and raids them from another on the same practice server, changing
 * sides by logging in again. Requests go out through ChargeDartHandler or through taps; their
 * answers and the server's pushes end up in the ChargeDartDataManager singleton, which the open
 * screens follow. Much of it deals with what happens between the two: lost answers, cut lines,
 * double taps, and convoys that change while a raider is choosing his ships. The clock can be
 * moved on by an hour and is put back when a test ends.
 */
#include "client/ClientHelpers.h"
#include "common/ClientPort.h"
#include "common/MailType.h"
#include "common/ServerPort.h"
#include "dialogs/AnimationLayer.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/touch/KeyDispatcher.h"
#include "game/battle/FightManager.h"
#include "game/campaign/FightMode.h"
#include "game/core/Openable.h"
#include "game/escort/ChargeDartDataManager.h"
#include "game/escort/ChargeDartHandler.h"
#include "sample/role/Bubble.h"
#include "scene/escort/EscortSea.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/escort/EscortState.h"
#include "server/friends/FriendsState.h"
#include "server/mail/MailboxState.h"
#include "stage/PlayerStage.h"

using engine::make;
using engine::Ref;
using testing::Contains;
using testing::Not;

namespace {

constexpr int shipSid = 10003;

FleetPreset ships(int count) { return { { 4, make<ChoiceFleet>(shipSid, count, 4) } }; }

// Anna and Bob start alike, with level 40 and 1000 ships, so either can send a convoy or raid one.
class EscortTest : public PlayerStage {
protected:
    EscortTest()
    {
        // The account has to exist before its state can be edited below.
        game.server.addAccount("bob", "bob", { "Bob" });
        for (const char* name : { "anna", "bob" })
            game.server.edit(name, [](practice::PlayerState& state) {
                state.level = 40;
                state.ships = { { shipSid, 1000 } };
            });
        logInAnew();
    }
    // The clock belongs to the whole program, so what skipHour added is taken off again for the
    // tests that follow. Without a skip this is 0 and changes nothing.
    ~EscortTest() override { client::advanceClock(-m_ahead); }
    void skipHour()
    {
        // One hour in milliseconds, kept for the destructor. It is set and not added up, so a test
        // may skip one hour, not several.
        m_ahead = 3600 * 1000LL;
        client::advanceClock(m_ahead);
        // The client learns what has happened in the skipped hour from its new login.
        logInAnew();
    }
    static ChargeDartDataManager& convoys() { return ChargeDartDataManager::instance(); }
    // Waits for the state to come about; false means that it didn't come in time.
    bool isState(ChargeDartDataManager::State state)
    {
        return runUntil([state] { return convoys().getCurrentState() == state; });
    }
    void send(int count)
    {
        make<ChargeDartHandler>()->chargeDart(ships(count), false, convoys().getGoodsType());
        // A failed ASSERT leaves only this helper; the test is marked as failed but goes on after
        // the call.
        ASSERT_TRUE(isState(ChargeDartDataManager::UnderWay));
        hearNews();
    }
    void raid(int playerId)
    {
        open("EscortMaterialScene");
        make<ChargeDartHandler>()->getTargetInfo(playerId);
        // The target's details have arrived once "3/3" is shown; before that there is nothing to
        // raid. The caller then finds either the choice of ships or the question about a friend.
        ASSERT_TRUE(waitFor("3/3"));
        settle();
        choose("Raid");
    }

private:
    long long m_ahead = 0;
};

} // namespace

TEST_F(EscortTest, AConvoyArrivesWhileItsOwnerIsAwayAndTheNextOneStartsAtOnce)
{
    open("EscortMaterialScene");
    choose("Set out");
    choose("Choose fleet");
    tapOn("Strongest");
    tapOn("Set out");
    ASSERT_TRUE(isState(ChargeDartDataManager::UnderWay));
    settle();
    EXPECT_THAT(texts(), Contains("Your convoy is on its way."));
    expectSameAfterNewLogin();

    skipHour();
    // No request is needed for this: the arrival is known right after the login.
    EXPECT_EQ(convoys().getCurrentState(), ChargeDartDataManager::Arrived);
    EXPECT_TRUE(player().isShowBubble(Bubble::rewards, Bubble::escortReward));
    // The money is only asked for if there is an island; otherwise the comparison starts from 0.
    long long gold = player().getIsland() ? player().getMoney() : 0;
    open("EscortMaterialScene");
    tapOn("Claim");
    ASSERT_TRUE(waitFor("Your convoy is home"));
    hearNews();
    EXPECT_GT(player().getMoney(), gold);
    EXPECT_EQ(convoys().getCurrentState(), ChargeDartDataManager::NoEscort);
    EXPECT_FALSE(player().isShowBubble(Bubble::rewards, Bubble::escortReward));
    const int left = convoys().getEscortsLeft(); // all escorts of a new day, if the skipped hour led into it
    send(100);
    EXPECT_EQ(convoys().getEscortsLeft(), left - 1);
    expectSameAfterNewLogin();
}

TEST_F(EscortTest, ShipsAreChosenOnOneScreenHoweverOftenTheyAreAskedFor)
{
    open("EscortMaterialScene");
    // Both requests are made before either answer is dealt with, so the second answer finds the
    // screen already open and mustn't open another.
    for (int i = 0; i < 2; ++i)
        make<ChargeDartHandler>()->getGoodsListFromServer(false);
    settle();
    EXPECT_EQ(std::ranges::count(texts(), "Choose fleet"), 1);
}

TEST_F(EscortTest, BothSidesReadOfAPlunderAndTheOwnerReplaysIt)
{
    // Gives each side an older report, so that the lists below hold two entries and their order
    // can be told.
    for (const char* name : { "anna", "bob" })
        game.server.edit(name, [](practice::PlayerState& state) {
            addMail(state,
                { .type = MailType::PlunderReport, .sentAt = client::currentTimeSeconds() - 1000, .fightType = 21, .target = "Somebody" });
        });
    // A single ship, so that Bob's hundred are sure to win.
    send(1);
    int anna = player().getId();

    logIn("bob");
    make<ChargeDartHandler>()->getTargetInfo(anna);
    make<ChargeDartHandler>()->flushChargeDartManList();
    ASSERT_TRUE(runUntil([] { return !convoys().getChargeDartManList().empty(); }));
    // The raid below names its convoy by owner and id, so the id is set to a known value on the
    // server.
    game.server.edit("anna", [](practice::PlayerState& state) { state.realm->part<practice::ConvoysState>().of(state.id)->id = 1; });
    make<ChargeDartHandler>()->plunder(anna, 1, ships(100));
    ASSERT_TRUE(runUntil([] { return Global::isFighting; }));
    EXPECT_EQ(convoys().getFightReportArray().size(), 1);
    make<ChargeDartHandler>()->getFigthReportList();
    // After the fight the client holds just the new report; asking for the list adds the old one.
    ASSERT_TRUE(runUntil([] { return convoys().getFightReportArray().size() == 2; }));
    EXPECT_EQ(convoys().getFightReportArray().front()->getFightType(), 21); // the newest report is the first
    EXPECT_EQ(convoys().getPlundersLeft(), 4);

    logIn("anna");
    skipHour();
    make<ChargeDartHandler>()->getFigthReportList();
    ASSERT_TRUE(runUntil([] { return convoys().getFightReportArray().size() == 2; }));
    // Anna's older report has type 21, so 22 at the front can only be the new one, told from the
    // side of the player who was raided.
    EXPECT_EQ(convoys().getFightReportArray().front()->getFightType(), 22);
    make<ChargeDartHandler>()->getDartAward();
    ASSERT_TRUE(waitFor("Raided on the way by"));
    EXPECT_THAT(texts(), Contains("Bob"));
}

TEST_F(EscortTest, AFriendsConvoyIsRaidedOnlyAfterAQuestion)
{
    send(1);
    int anna = player().getId();

    // Only Bob counts Anna as a friend, which is enough for the question to be asked.
    game.server.edit("bob", [anna](practice::PlayerState& bob) { bob.part<practice::FriendsState>().friends.insert(anna); });
    logIn("bob");
    raid(anna);
    EXPECT_THAT(texts(), Contains("This commander is your friend. Attack anyway?"));
    // The choice of ships must wait until the question is confirmed.
    EXPECT_THAT(texts(), Not(Contains("Strongest")));
    choose("Confirm");
    EXPECT_THAT(texts(), Contains("Strongest"));
}

TEST_F(EscortTest, AConvoysShipsArentShownToAPlayerWhoHasLeft)
{
    send(1);
    int anna = player().getId();

    logIn("bob");
    openScreen("EscortMaterialScene");
    // The first time the player goes back before the answer arrives and the fleet mustn't open;
    // the second time he stays and it must. Without the second pass, a window that never opens
    // would pass as well.
    for (bool isThere : { false, true }) {
        settle();
        make<ChargeDartHandler>()->getTargetInfo(anna);
        ASSERT_TRUE(waitFor("3/3"));
        settle();
        tapOn("Its ships");
        if (!isThere)
            director.getKeyDispatcher().back();
        hearNews();
        settle();
        EXPECT_EQ(isShown("Enemy fleet"), isThere);
    }
}

TEST_F(EscortTest, AHigherVipLevelOpensBetterConvoysAtOnce)
{
    open("EscortMaterialScene");
    const std::string better = Global::translate("escortMaterial_escort_high");
    EXPECT_FALSE(isShown(better));
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.addVipPoints(100'000); });
    // The screen was opened at the lower level and stays open, so it has to add the better convoys
    // by itself when the news comes.
    hearNews();
    EXPECT_TRUE(isShown(better));
}

TEST_F(EscortTest, AConvoyThatHasGotAwayIsNoLongerOffered)
{
    send(1);
    int anna = player().getId();

    logIn("bob");
    raid(anna);
    tapOn("Strongest");
    // Changed after Bob has seen the convoy and picked his ships, so his attack names one that no
    // longer exists. Done earlier, he would have been shown the new id.
    game.server.edit("anna", [](practice::PlayerState& state) { ++state.realm->part<practice::ConvoysState>().of(state.id)->id; });
    tapOn("Attack");
    ASSERT_TRUE(waitFor(Global::translate("escort_is_gone")));
    settle();
    EXPECT_THAT(texts(), Not(Contains("3/3")));
    EXPECT_THAT(texts(), Not(Contains("Strongest")));
}

TEST_F(EscortTest, FleetsThatHaveSetOutArentChosenAgainWhenTheAnswerIsLost)
{
    open("EscortMaterialScene");
    choose("Set out");
    choose("Choose fleet");
    tapOn("Strongest");
    // The server sends the convoy off but its answer is lost. The client has to find that out
    // afterwards and close the choice of ships, or the same fleet could be sent twice.
    loseTheAnswer([this] { tapOn("Set out"); }, ServerPort::escort);
    settle();
    EXPECT_THAT(texts(), Contains("Your convoy is on its way."));
    EXPECT_THAT(texts(), Not(Contains("Choose fleet")));
    EXPECT_THAT(texts(), Not(Contains("Strongest")));
    choose("Confirm");

    int anna = player().getId();
    logIn("bob");
    raid(anna);
    tapOn("Strongest");
    // The same for the raider: both the target's details and the choice of ships have to go.
    loseTheAnswer([this] { tapOn("Attack"); }, ServerPort::escort);
    settle();
    EXPECT_THAT(texts(), Not(Contains("3/3")));
    EXPECT_THAT(texts(), Not(Contains("Strongest")));
}

TEST_F(EscortTest, AReportThatACutLineLeavesEmptyCloses)
{
    game.server.edit(
        "anna", [](practice::PlayerState& state) { addMail(state, { .type = MailType::PlunderReport, .sentAt = 1000, .fightType = 21 }); });
    make<ChargeDartHandler>()->getFigthReportList();
    ASSERT_TRUE(runUntil([] { return !convoys().getFightReportArray().empty(); }));
    open("ReadChallengeFightReportBorder", convoys().getFightReportArray().front().get());
    ASSERT_THAT(texts(), Contains("Battle report"));
    // The window was opened on a report from the old list. The new login fetches everything
    // afresh, so it must close instead of staying empty.
    logInAnew();
    settle();
    EXPECT_THAT(texts(), Not(Contains("Battle report")));
}

TEST_F(EscortTest, WhoeverAsksForAnotherShipGetsAnotherOne)
{
    game.server.edit("anna", [](practice::PlayerState& state) { state.resources[practice::PlayerState::Gems] = 1000; });
    // Repeated because a draw that could give the same ship again might still pass once by luck.
    for (int i = 0; i < 20; ++i) {
        make<ChargeDartHandler>()->getGoodsTypeFromServer();
        // The old type is read when the lambda is made, before the waiting lets the answer in.
        ASSERT_TRUE(runUntil([before = convoys().getGoodsType()] { return convoys().getGoodsType() != before; }));
    }
}

TEST_F(EscortTest, ADoubleTapDrawsTheFreeShipAndAsksForNoGems)
{
    open("EscortMaterialScene");
    choose("Set out");
    constexpr engine::Point another { 168, 48 }; // the button goes if the best ship is drawn
    tap(another);
    // Waits until the free draw is used up and its animation has gone, the first moment at which
    // another tap could reach the button.
    ASSERT_TRUE(pumpUntil([] { return !convoys().isFreeFlushGoodsType() && !AnimationLayer::instance()->isVisible(); }));
    pass(0.1f);
    // A tenth of a second later this is still the second half of a double tap, so it mustn't be
    // taken as a wish to pay.
    tap(another);
    settle();
    EXPECT_THAT(texts(), Not(Contains("Confirm")));
}

TEST_F(EscortTest, TheBestShipIsntGivenAwayByMistake)
{
    open("EscortMaterialScene");
    choose("Set out");
    const int best = convoys().getChargeDartGoodsList().back()->type;
    // The type just below the best shows that the buttons are there at all, so their absence with
    // the best one means something.
    for (int type : { best - 1, best }) {
        game.server.edit("anna", [type](practice::PlayerState& state) { state.part<practice::EscortState>().type = type; });
        logInAnew();
        settle();
        ASSERT_EQ(convoys().getGoodsType(), type);
        EXPECT_EQ(isShown("Another"), type != best);
        EXPECT_EQ(isShown("Free"), type != best);
    }
}

TEST_F(EscortTest, OnlyAnEscortUnderWayArrives)
{
    // The state of a player with no escort out and one used up. The zeros that follow mustn't be
    // taken for a journey that has just ended.
    client::IoBuffer state;
    for (int byte : { 0, 1, 0 })
        state.writeByte(byte);
    state.writeShort(0);
    state.writeByte(1);
    state.writeInt(0);
    state.writeBoolean(false);
    convoys().bytesReadInfo(state);
    EXPECT_EQ(convoys().getCurrentState(), ChargeDartDataManager::NoEscort);
    EXPECT_TRUE(FightMode::escort.hasWork());
}

TEST_F(EscortTest, EachConvoyThatTheServerTellsOfCanBeTapped)
{
    constexpr int most = 17;
    std::vector<Ref<ChargeDartMan>> all;
    for (int id = 1; id <= most; ++id) {
        all.push_back(make<ChargeDartMan>());
        all.back()->name = "Captain " + std::to_string(id);
        all.back()->playerId = id;
        // Runs through the types 1 to 5 in turn: id 1 gets type 2, id 4 gets 5 and id 5 gets 1.
        all.back()->type = id % 5 + 1;
    }
    // The sea is shown without its usual screen here, so its pictures have to be loaded first.
    engine::SpriteFrameCache::instance().addSheet("escortMaterialResource.plist");
    int tapped = 0;
    auto sea = EscortSea::create({ 600, 518 }, [&tapped](int id) { tapped = id; });
    // Placed high above the scene's other children, so that they don't catch the taps.
    director.getRunningScene()->addChild(sea, 100);
    sea->showConvoys(all);
    for (const auto& convoy : all) {
        tapOn(convoy->name);
        // A convoy covered by a neighbour would report the wrong id or none, so this checks that
        // all 17 find room side by side.
        EXPECT_EQ(tapped, convoy->playerId);
    }
}

TEST_F(EscortTest, AHighEscortIsChosenAnewWhenItsPriceChanges)
{
    game.server.edit("anna", [](practice::PlayerState& state) {
        state.resources[practice::PlayerState::Gems] = state.resources[practice::PlayerState::GemsBought] = 10000;
    });
    logInAnew();
    open("EscortMaterialScene");
    choose("High escort");
    tapOn("Choose");
    choose("Choose fleet");
    ASSERT_THAT(texts(), Contains("Choose your ships"));
    // The price for all five escorts that are left, with the liner, which is ship type 5.
    const std::string price = "Setting out costs " + std::to_string(5 * ChargeDartDataManager::getHighPrice(5)) + " gem";
    EXPECT_THAT(texts(), Contains(testing::HasSubstr(price)));

    // After the first byte this has the same layout as the state in OnlyAnEscortUnderWayArrives.
    // The 3 leaves two of five escorts, so the price shown for five no longer holds.
    client::IoBuffer push;
    for (int byte : { 1, 0, 3, 0 }) // the player's state: three escorts are used up
        push.writeByte(byte);
    push.writeShort(0);
    push.writeByte(1);
    push.writeInt(0);
    push.writeBoolean(false);
    game.server.push("anna", ClientPort::escort, push);
    ASSERT_TRUE(runUntil([] { return convoys().getEscortsLeft() == 2; }));
    settle();
    // The choice of ships was opened for the old price, so it closes instead of letting the player
    // set out on other terms.
    EXPECT_THAT(texts(), Not(Contains("Choose your ships")));
    choose("Choose fleet");
    // The high escort has been unchosen too, so the player has to pick it again and sees the new
    // price.
    EXPECT_THAT(texts(), Contains("Choose your goods first."));
}
