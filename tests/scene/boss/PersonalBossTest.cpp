/*
 * Plays the fight against the Leviathan on a practice server and checks what the client shows and
 * keeps. The fixture prepares Anna and Bob as friends, logs in and stores the id of the boss,
 * which the later server edits and handler calls rely on. A test usually opens the boss, then acts
 * by taps or changes the server's state, waits until the client has caught up, and reads the
 * client's copy through boss(). That copy is missing after a login until an answer has brought it,
 * so a test has to open or await the boss before it reads it.
 */
#include "client/ClientHelpers.h"
#include "common/ClientPort.h"
#include "common/ServerPort.h"
#include "dialogs/AnimationLayer.h"
#include "engine/draw/ProgressBar.h"
#include "game/boss/PersonalBossDataManager.h"
#include "game/boss/PersonalBossHandler.h"
#include "game/core/Tell.h"
#include "kit/str_kit.h"
#include "scene/battle/FightScene.h"
#include "server/RealmState.h"
#include "server/boss/Leviathan.h"
#include "server/friends/FriendsState.h"
#include "server/tasks/Deeds.h"
#include "stage/AskAndLeave.h"
#include "stage/Belongings.h"
#include "stage/Block.h"
#include "stage/FightStage.h"
#include "stage/PlayerStage.h"
#include "stage/ScriptedServer.h"

using engine::make;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace {

constexpr int shipSid = 10003;

// Reads the pointer afresh at each call, because logins and tests put another object in its place.
// It needs boss data that has already arrived.
PersonalBossInfo& boss() { return *PersonalBossDataManager::instance().theBossInfo; }

// Anna is haunted by a Leviathan. Bob is her friend.
class PersonalBossTest : public FightStage<PlayerStage> {
protected:
    // Bob's account must come first, since Anna's edit looks him up in the realm and dereferences
    // the result. The login follows the edits, so that the client learns of the Leviathan before
    // its id is read.
    PersonalBossTest()
    {
        game.server.addAccount("bob", "bob", { "Bob" });
        game.server.edit("bob", arm);
        game.server.edit("anna", [](practice::PlayerState& state) {
            arm(state);
            befriend(state, state.realm->changeable(*state.realm->find("Bob")));
            // Replaces the far-off time that arm has just set, so a Leviathan is due for Anna at
            // once, while Bob gets none of his own.
            state.part<practice::HauntedState>().nextAt = 0;
        });
        logInAnew();
        m_id = PersonalBossDataManager::instance().getBossID();
    }
    // Gives a player ships to fight with and puts off his next Leviathan to the largest int, so
    // that no other boss gets in the way of Anna's.
    static void arm(practice::PlayerState& state)
    {
        state.level = 25;
        state.ships = { { shipSid, 1000 } };
        state.part<practice::HauntedState>().nextAt = std::numeric_limits<int>::max();
    }
    // Reaches the Leviathan through the realm in Anna's state, also where the change concerns Bob.
    // The lookup uses at, so m_id must name a Leviathan that the realm still holds.
    void edit(std::function<void(practice::LeviathanState&, practice::PlayerState& anna)> change)
    {
        game.server.edit(
            "anna", [&](practice::PlayerState& state) { change(state.realm->part<practice::LeviathansState>().all.at(m_id), state); });
    }
    // Does on the server what the button "Ask friends" leads to: the mark on the Leviathan and the
    // request to the friends belong together. It needs no open screen, so a test can call it
    // before Bob logs in.
    void askBob()
    {
        edit([](practice::LeviathanState& leviathan, practice::PlayerState& anna) {
            leviathan.hasAskedForHelp = true;
            askFriendsForBoss(anna, { anna.id, practice::HelpState::helpWithBoss, leviathan.id, leviathan.level, leviathan.endsAt });
        });
    }
    // A failed ASSERT in a helper ends just the helper, and the test goes on after it; the same
    // holds for saveFormation.
    void openBoss()
    {
        make<PersonalBossHandler>(m_id)->getTheBossInfo();
        ASSERT_TRUE(waitFor("The Leviathan"));
        settle();
    }
    // Needs the open boss screen. It goes back to "Battle" at the end, because the callers tap on
    // "Attack" next. The wait is met at once if the client already holds a strongest fleet, so
    // settle follows it.
    void saveFormation()
    {
        choose("Your fleet");
        tapOn("Change");
        tapOn("Strongest");
        tapOn("Save");
        ASSERT_TRUE(runUntil([] { return !boss().getFleetArray().empty(); }));
        settle();
        choose("Battle");
    }

    // The life that both sides of a fight still have, in percent
    static std::vector<float> lives(const engine::Node& node)
    {
        std::vector<float> found;
        // The cast gives null for a node that is no bar. Such a node adds nothing itself, but its
        // children are still searched.
        if (auto* bar = dynamic_cast<const engine::ProgressBar*>(&node))
            found.push_back(bar->getPercentage());
        for (const auto& child : node.getChildren())
            std::ranges::copy(lives(*child), std::back_inserter(found));
        return found;
    }

    // 0 stands for no boss. A test that brings in a second Leviathan must store the new id here,
    // since edit uses it.
    int m_id = 0;
};

} // namespace

TEST_F(PersonalBossTest, APlayerStrikesOpensAChestAndPaysToStrikeAgain)
{
    ASSERT_NE(m_id, 0);
    openBoss();
    EXPECT_FALSE(boss().getFleetArray().empty()) << "the strongest one, as long as she has saved none";
    tapOn("Attack");
    watch();
    float dealt = boss().getHurtValue();
    EXPECT_GT(dealt, 0);
    // Damage and remaining life are both percentages of the full life. Anna alone has struck, so
    // they add up to 100: 30 dealt would leave 70.
    EXPECT_FLOAT_EQ(boss().getRemainBlood(), 100 - dealt);
    EXPECT_THAT(texts(), Contains(HasSubstr("Ready again in")));

    long long gems = player().getGemNum();
    choose("Strike now");
    EXPECT_THAT(texts(), Contains("Strike again at once for 20 gems?"));
    tapOn("Confirm");
    ASSERT_TRUE(runUntil([] { return Global::isFighting; }));
    // The second fight has to start with the life that the first one left. If 30 percent was
    // dealt, one of the bars must stand near 70.
    for (const auto& child : director.getRunningScene()->getChildren())
        if (engine::as<FightScene>(child)) {
            EXPECT_THAT(lives(*child), Contains(testing::FloatNear(100 - dealt, 0.1f))) << "wounds don't heal";
        }
    watch();
    EXPECT_GT(boss().getHurtValue(), dealt);
    hearNews();
    EXPECT_EQ(player().getGemNum(), gems - 20);

    // Puts the damage just above a tenth. With a full life of 1000 it becomes 101, or 10.1
    // percent: enough for the first chest but not for the second, and below the 11 that the wait
    // looks for.
    edit([](practice::LeviathanState& leviathan, practice::PlayerState& anna) {
        leviathan.hunters.at(anna.id).damage = leviathan.mostLife / 10 + 1;
    });
    make<PersonalBossHandler>(m_id)->refresh();
    ASSERT_TRUE(runUntil([] { return boss().getHurtValue() < 11; }));
    long long gold = player().getMoney();
    make<PersonalBossHandler>(m_id)->getHurtBoxAward(1);
    ASSERT_TRUE(runUntil([] { return boss().isBoxTaken(1); }));
    hearNews();
    EXPECT_GT(player().getMoney(), gold);
    EXPECT_FALSE(boss().isBoxOpen(2));
}

TEST_F(PersonalBossTest, WhoHasNoShipsIsToldToSaveAFleet)
{
    // The ships must go before the boss is opened; otherwise the client would already hold her
    // strongest fleet.
    game.server.edit("anna", [](practice::PlayerState& state) { state.ships.clear(); });
    openBoss();
    ASSERT_TRUE(boss().getFleetArray().empty());
    choose("Attack");
    EXPECT_THAT(texts(), Contains("Save a fleet first. It fights for you here."));
}

TEST_F(PersonalBossTest, AFriendStrikesTooAlsoWhileTheLineIsCut)
{
    openBoss();
    tapOn("Ask friends");
    ASSERT_TRUE(runUntil([] { return boss().getIsRequestHelp(); }));
    // Strikes on the server itself, without a client for Bob, so Anna can learn of it only from
    // what the server sends her.
    auto strikeAsBob = [](practice::LeviathanState& leviathan, practice::PlayerState& anna) {
        practice::strike(
            leviathan, anna.realm->changeable(*anna.realm->find("Bob")), { { shipSid, 200, 0 } }, client::currentTimeSeconds());
    };
    edit(strikeAsBob);
    ASSERT_TRUE(runUntil([] { return boss().getFightReportArray().size() == 1; }));
    float left = boss().getRemainBlood();
    EXPECT_LT(left, 100);
    EXPECT_EQ(boss().getHurtValue(), 0) << "the damage is each player's own";

    // This strike falls right before the new login. The screen must fetch the boss again to show
    // it, as the second report proves.
    edit(strikeAsBob);
    logInAnew();
    ASSERT_TRUE(runUntil([] { return PersonalBossDataManager::instance().theBossInfo; })) << "the open screen asks again";
    EXPECT_LT(boss().getRemainBlood(), left);
    EXPECT_EQ(boss().getFightReportArray().size(), 2);
    EXPECT_TRUE(boss().getIsRequestHelp());
    // The repeated answer must fill the screen that is open and not put a second one on top of it.
    EXPECT_EQ(std::ranges::count(texts(), "The Leviathan"), 1);
    settle();
    choose("Reports");
    EXPECT_THAT(texts(), Contains(HasSubstr("Bob has struck the Leviathan")));

    // Bob sees the same Leviathan, but with his own damage from the two strikes. Those were made
    // directly on the server and have not counted as help for the day, hence 0 of 5.
    logIn("bob");
    ASSERT_EQ(player().getFriendEventList().size(), 1);
    openBoss();
    EXPECT_FALSE(boss().getIsMineBoss());
    EXPECT_GT(boss().getHurtValue(), 0);
    EXPECT_THAT(texts(), Contains("Friends helped today: 0 of 5"));
    saveFormation();
    tapOn("Attack");
    watch();
    EXPECT_EQ(boss().getFightReportArray().size(), 3);
}

TEST_F(PersonalBossTest, WhoStrikesForAFriendHasHelpedHim)
{
    openBoss();
    tapOn("Ask friends");
    ASSERT_TRUE(runUntil([] { return boss().getIsRequestHelp(); }));
    logIn("bob");
    openBoss();
    saveFormation();
    tapOn("Attack");
    watch();
    // The state is taken as const here: this edit just looks at what the server has counted.
    game.server.edit("bob", [](const practice::PlayerState& bob) { EXPECT_EQ(timesOf(bob, practice::Deed::Help), 1); });
}

TEST_F(PersonalBossTest, WhoeverIsHauntedTakesTheRewardOnce)
{
    openBoss();
    saveFormation();
    // With a single point of life left, the next hit sinks it, however strong the fleet is.
    edit([](practice::LeviathanState& leviathan, practice::PlayerState&) { leviathan.life = 1; });
    tapOn("Attack");
    watch();
    ASSERT_TRUE(boss().getBossIsDead());
    EXPECT_THAT(texts(), Contains("It has sunk."));
    EXPECT_THAT(texts(), Contains(HasSubstr("Wreck stays")));
    tapOn("Claim");
    ASSERT_TRUE(runUntil([] { return boss().getIsGetKillReward(); }));
    // Chests are numbered from 1 up to and including boxes. Closed ones are skipped, since waiting
    // for one of them to be taken would fail.
    for (int box = 1; box <= PersonalBossInfo::boxes; ++box)
        if (boss().isBoxOpen(box)) {
            make<PersonalBossHandler>(m_id)->getHurtBoxAward(box);
            ASSERT_TRUE(runUntil([box] { return boss().isBoxTaken(box); }));
        }
    hearNews();
    EXPECT_EQ(PersonalBossDataManager::instance().getBossID(), 0) << "nothing leads to a wreck that is empty";
    Belongings before = belongingsOf(player());
    // The manager now reports 0, but m_id still names the wreck, so the reward can be claimed a
    // second time. The new login then brings the server's figures, which would reveal a double
    // payment there too.
    make<PersonalBossHandler>(m_id)->getKillBossAward();
    settle();
    logInAnew();
    EXPECT_EQ(differences(before, belongingsOf(player())), "");
}

TEST_F(PersonalBossTest, TheNextOneMeetsTheFormationThatWasSaved)
{
    openBoss();
    saveFormation();
    // Anna has no Leviathan now and the next one is due at once.
    game.server.edit("anna", [](practice::PlayerState& state) {
        state.part<practice::HauntedState>().leviathan = state.part<practice::HauntedState>().nextAt = 0;
    });
    ASSERT_TRUE(runUntil([this] { return PersonalBossDataManager::instance().getBossID() != m_id; }));
    m_id = PersonalBossDataManager::instance().getBossID();
    // The client still holds the data of the old boss, so the test waits for the new id before it
    // looks at the fleet.
    make<PersonalBossHandler>(m_id)->refresh();
    ASSERT_TRUE(runUntil([this] { return boss().getBossID() == m_id; }));
    EXPECT_FALSE(boss().getFleetArray().empty());
}

TEST_F(PersonalBossTest, TheSavedFormationFightsWhileItsShipsAreAtSea)
{
    openBoss();
    saveFormation();
    // Unlike in WhoHasNoShipsIsToldToSaveAFleet, a formation has been saved before the ships go,
    // and that one fights.
    game.server.edit("anna", [](practice::PlayerState& state) { state.ships.clear(); });
    ASSERT_THAT(texts(), Contains("Your fleet is ready."));
    tapOn("Attack");
    watch();
    EXPECT_GT(boss().getHurtValue(), 0);
}

TEST_F(PersonalBossTest, ACutLineLeavesTheFleetThatIsBeingMadeUp)
{
    openBoss();
    saveFormation();
    choose("Your fleet");
    logInAnew();
    hearNews(); // the open screen has asked for the boss again, and shows the saved fleet
    tapOn("Change");
    tapOn("Strongest");
    tapOn("Ironside"); // takes the last squadron out again
    // The fleet being made up is now one squadron short of the strongest one. If the login brought
    // back the saved fleet, the count would differ. It must not be 0, or the comparison would
    // prove little.
    const auto squadrons = std::ranges::count(texts(), "Ironside");
    ASSERT_GT(squadrons, 0);
    logInAnew();
    hearNews();
    EXPECT_THAT(texts(), Contains("Save"));
    EXPECT_EQ(std::ranges::count(texts(), "Ironside"), squadrons);
}

TEST_F(PersonalBossTest, ARequestThatComesTooLateGoes)
{
    askBob();
    logIn("bob");
    ASSERT_EQ(player().getFriendEventList().size(), 1);
    // 1 lies far in the past. Bob's list still holds the request until he asks for the boss; the
    // answer then removes it and opens no screen.
    edit([](practice::LeviathanState& leviathan, practice::PlayerState&) { leviathan.endsAt = 1; });
    make<PersonalBossHandler>(m_id)->getTheBossInfo();
    ASSERT_TRUE(runUntil([] { return player().getFriendEventList().empty(); }));
    settle();
    EXPECT_THAT(texts(), Not(Contains("The Leviathan")));
}

TEST_F(PersonalBossTest, WhoLeavesTheRequestsBeforeTheLeviathanComesSeesNone)
{
    open("FriendEventScene");
    askAndLeave(game.server, [this] { make<PersonalBossHandler>(m_id)->getTheBossInfo(); });
    settle();
    EXPECT_THAT(texts(), Not(Contains("The Leviathan")));
}

TEST_F(PersonalBossTest, ARequestLeadsToTheWreckUntilItsChestsAreTaken)
{
    askBob();
    edit([](practice::LeviathanState& leviathan, practice::PlayerState& anna) {
        leviathan.life = 0;
        // Bob has not struck yet, so [] creates his entry. A fifth is 200 of 1000, above the tenth
        // that the first chest needs.
        leviathan.hunters[anna.realm->find("Bob")->id].damage = leviathan.mostLife / 5; // enough damage for the first chest
    });
    logIn("bob");
    openBoss();
    EXPECT_EQ(player().getFriendEventList().size(), 1);
    make<PersonalBossHandler>(m_id)->getHurtBoxAward(1);
    ASSERT_TRUE(runUntil([] { return player().getFriendEventList().empty(); }));
    // The new login shows that the server has dropped the request as well, not just the client.
    logInAnew();
    EXPECT_TRUE(player().getFriendEventList().empty());
}

TEST_F(PersonalBossTest, ARequestGoesWhenOthersSinkTheBossThatIsShown)
{
    askBob();
    logIn("bob");
    openBoss();
    ASSERT_EQ(player().getFriendEventList().size(), 1);
    // The news goes to Bob's client alone, while on the server the Leviathan lives on. The same
    // object must therefore be marked dead in place; fetching it again would bring back a living
    // one.
    const PersonalBossInfo* shown = &boss();
    client::IoBuffer news;
    news.writeByte(110);
    news.writeInt(m_id);
    news.writeDouble(0);
    game.server.push("bob", ClientPort::news, news);
    EXPECT_TRUE(runUntil([] { return player().getFriendEventList().empty(); }));
    hearNews();
    EXPECT_EQ(&boss(), shown) << "what is known of it is enough";
    EXPECT_TRUE(boss().getBossIsDead());
}

// The news that the Leviathan has sunk comes before the answer to the player's own strike.
TEST_F(PersonalBossTest, ARequestOutlivesAnOwnLastBlowThatOpensAChest)
{
    askBob();
    // With a full life of 1100, Bob starts at 100 damage, about 9.1 percent, which leaves the
    // first chest shut. The last 22 points bring him to at least 122, or 11.1 percent, and open
    // it.
    edit([](practice::LeviathanState& leviathan, practice::PlayerState& anna) {
        leviathan.hunters[anna.realm->find("Bob")->id].damage = leviathan.mostLife / 11;
        leviathan.life = leviathan.mostLife / 50;
    });
    logIn("bob");
    openBoss();
    saveFormation();
    ASSERT_FALSE(boss().isBoxOpen(1));
    // In the first round the strike succeeds and opens a chest, so the request has to stay. In the
    // second the server refuses the strike, no chest is gained, and the request goes once the
    // refusal is known.
    for (bool isRefused : { false, true }) {
        SCOPED_TRACE(isRefused);
        if (isRefused) {
            boss().setAwardState(2);
            game.server.misbehave(practice::Fault::Refuse, 1, ServerPort::fleet);
        }
        make<PersonalBossHandler>(m_id)->Attack();
        Block news;
        news.b(110).i(m_id).buffer.writeDouble(0);
        // Hands the news straight to the client right after the strike is sent, so it comes before
        // the answer. Until that answer the request must stay in both rounds.
        ForePort().transmit(*make<ScriptedServer>(), news.buffer);
        EXPECT_EQ(player().getFriendEventList().size(), 1);
        if (!isRefused)
            watch();
        settle();
        EXPECT_EQ(player().getFriendEventList().size(), isRefused ? 0 : 1);
    }
}

TEST_F(PersonalBossTest, OnlyTheBossThatIsShownBleeds)
{
    openBoss();
    // Sends the remaining life in percent and waits for the client to read it, so each check sees
    // the effect of its own news.
    auto push = [this](int id, double left) {
        client::IoBuffer news;
        news.writeByte(110);
        news.writeInt(id);
        news.writeDouble(left);
        game.server.push("anna", ClientPort::news, news);
        hearNews();
    };
    push(m_id + 1, 0);
    EXPECT_EQ(boss().getRemainBlood(), 100);
    // A hundredth of a percent still counts as alive; rounding it to 0 would sink the boss too
    // early.
    push(m_id, 0.01);
    EXPECT_FALSE(boss().getBossIsDead());
    push(m_id, 0);
    EXPECT_TRUE(boss().getBossIsDead());
}

TEST_F(PersonalBossTest, AnEndBeforeAllTimeIsOver)
{
    openBoss();
    Block record;
    // Taking the present time from the smallest int would overflow an int, yet the screen has to
    // show 0 seconds left. The zeros fill the rest of the record, so that the reader finds enough
    // bytes.
    record.i(m_id, 1).b(0).i(std::numeric_limits<int>::min()).zeros(30);
    PersonalBossDataManager::instance().theBossInfo = PersonalBossInfo::bytesReadBossInfo(record.buffer);
    // The data was replaced without the handler, so the screen has to be told.
    fire(PersonalBossDataManager::eventChanged);
    EXPECT_THAT(texts(), Contains(Global::translate("personalboss_endTime", str_kit::getTimeString(0))));
}
