/*
 * Plays through attacking, garrisoning, scouting and leaving an island on the alliance's fleet
 * screens, and checks the texts and the stock of alliance ships that the client counts. The tests
 * change the realm with onServer() or defend(), open a screen for one island with open() and press
 * its buttons with choose(). tellShips() passes a change of the ships on to the client. Without it
 * the client can go on with old numbers, which one test uses to have an attack refused by the
 * server.
 */
#include "engine/base/Values.h"
#include "game/alliance/Alliance.h"
#include "game/alliance/AlliancePort.h"
#include "game/alliancebattle/AllianceFightHandler.h"
#include "game/alliancebattle/AllianceFleetChoicer.h"
#include "game/battle/FightManager.h"
#include "game/core/Openable.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/alliancebattle/Islands.h"
#include "stage/Block.h"
#include "stage/PlayerStage.h"

#include <functional>

using namespace engine;
using testing::Contains;
using testing::IsSupersetOf;
using testing::Not;

namespace {

constexpr int anvilRock = 15001, fort = 15006;
constexpr int bulldog = 10001, titan = 10009;

// The player and a second one belong to an alliance with some ships.
class StrongholdsTest : public PlayerStage {
protected:
    // The login comes before the ships are set, so that tellShips() has a connected client to
    // tell. The tests rely on these numbers, 1000 and 100, unless they set their own.
    StrongholdsTest()
    {
        game.server.addAccount("admiral", "admiral", { "Admiral Practice" }, practice::PlayerState::veteran);
        game.server.addAccount("captain", "captain", { "Captain Young" }, practice::PlayerState::captain);
        logIn("admiral");
        onServer([](practice::RealmState& realm, practice::AllianceState& own) {
            own.battle.navy.ships = { { bulldog, 1000 }, { titan, 100 } };
            practice::tellShips(realm, own);
        });
    }
    void hearAll()
    {
        hearNews();
        settle();
    }
    // The alliance is looked up by the player's id and dereferenced unchecked, so he must be a
    // member.
    void onServer(const std::function<void(practice::RealmState& realm, practice::AllianceState& own)>& happens)
    {
        game.server.edit("admiral", [&happens](practice::PlayerState& state) {
            happens(*state.realm, *state.realm->part<practice::AlliancesState>().of(state.id));
        });
        hearAll();
    }
    // Makes alliance 99 the holder of the island, with the given garrison in place before settle()
    // is called. Its strength of 5 is what a scout reads as 105% of normal. A second call
    // overwrites the same rival.
    void defend(int island, const std::vector<practice::FleetState>& garrison)
    {
        onServer([&](practice::RealmState& realm, practice::AllianceState&) {
            practice::AllianceState& rival = realm.part<practice::AlliancesState>().all[99];
            rival.id = 99;
            rival.name = "Iron Keel";
            rival.isLedByServer = true;
            rival.battle.navy.strength = 5;
            rival.battle.navy.garrison = garrison;
            practice::settle(realm, island, rival.id);
        });
    }
    // Hides the stage's own open(), so tests of this class have to name an island. The id travels
    // as an Integer object whose reference here ends with the call to openScreen().
    void open(const char* screen, int island)
    {
        openScreen(screen, make<Integer>(island).get());
        hearAll();
    }
    // Counts what the client believes the alliance has, which can differ from the server's number
    // until the client is told.
    static int stock(int sid) { return AllianceFight::own()->getAllianceFleetNum(sid); }
};

} // namespace

TEST_F(StrongholdsTest, AFreeIslandIsTakenGarrisonedAndLeft)
{
    // Twice the limit of one kind and 100 of another have to sail together: both stocks are 0
    // after the attack. So the limit caps neither the whole fleet nor all the ships of one kind.
    const int most = AllianceFleetChoicer::limitOfAlliance();
    onServer([most](practice::RealmState& realm, practice::AllianceState& own) {
        own.battle.navy.ships = { { bulldog, 2 * most }, { titan, 100 } };
        practice::tellShips(realm, own);
    });
    open("FleetSceneAttackAlliance", fort);
    choose("Attack");
    EXPECT_THAT(texts(), Contains("Choose some ships first."));
    choose("Confirm");
    choose("Strongest");
    choose("Attack");
    hearAll();
    // IsAttacked() gives the island that the alliance holds, or null if it holds none, as after
    // the withdrawal below.
    ASSERT_NE(AllianceFight::own()->IsAttacked(), nullptr);
    EXPECT_EQ(AllianceFight::own()->IsAttacked()->sid, fort);
    EXPECT_EQ(stock(titan), 0);
    EXPECT_EQ(stock(bulldog), 0);

    // Filling up adds all the ships in stock to the garrison: 1 + 100 = 101 Bulldogs and 50
    // Titans. The withdrawal brings every one of them back, so the stock ends at 101 and 50, not
    // at the 100 and 50 set here.
    onServer([](practice::RealmState&, practice::AllianceState& own) {
        own.battle.navy.garrison = { { bulldog, 1, 4 } };
        own.battle.navy.ships = { { bulldog, 100 }, { titan, 50 } };
    });
    open("FleetSceneGarrisonAlliance", fort);
    EXPECT_THAT(texts(), IsSupersetOf({ "Garrison", "Bulldog", "1", "100% of normal" }));
    choose("Fill up");
    hearAll();
    EXPECT_THAT(texts(), IsSupersetOf({ "Titan", "50", "Bulldog", "101" })) << "as far as the ships go";
    EXPECT_EQ(stock(bulldog), 0);
    choose("Withdraw");
    choose("OK");
    hearAll();
    EXPECT_EQ(AllianceFight::own()->IsAttacked(), nullptr);
    EXPECT_EQ(stock(bulldog), 101);
    EXPECT_EQ(stock(titan), 50);
    EXPECT_THAT(texts(), Not(Contains("Fill up")));
}

TEST_F(StrongholdsTest, AnEnemyIsScoutedAndFought)
{
    defend(fort, { { bulldog, 7, 4 } });
    open("FleetInfoBorderAlliance", fort);
    EXPECT_THAT(texts(), IsSupersetOf({ "Bulldog", "7" }));
    EXPECT_THAT(texts(), Contains(testing::MatchesRegex("10[45]% of normal"))); // the strength falls by 1 each minute
    // The first "Attack" leads from the scout's report to the choice of ships, and the second one
    // sends them.
    choose("Attack");
    hearAll();
    choose("Strongest");
    choose("Attack");
    ASSERT_TRUE(runUntil([] { return FightManager::isShowing(); }));
    EXPECT_TRUE(waitFor("Skip"));
    tapOn("Skip");
    EXPECT_TRUE(waitFor("Bulldog: -7"));
    EXPECT_TRUE(AllianceFight::own()->IsAttacked());
    // No ship may vanish or be counted twice in the fight: those still in the navy and those lost
    // have to add up to the fixture's 1000 and 100. The map isn't const because lost[] adds an
    // entry of 0 for a kind without losses.
    onServer([](practice::RealmState& realm, practice::AllianceState& own) {
        std::map<int, int>& lost = realm.part<practice::AllianceBattlesState>().islands.reports.front().attacker.lost;
        EXPECT_EQ(own.battle.navy.countOf(bulldog) + lost[bulldog], 1000);
        EXPECT_EQ(own.battle.navy.countOf(titan) + lost[titan], 100);
    });
}

TEST_F(StrongholdsTest, NobodyMeetsShipsThatHeHasNeverSeen)
{
    // The ships are chosen while the island is free, and the rival moves in before "Attack". The
    // server has to refuse, so the 100 Titans are still in stock and no fight begins.
    open("FleetSceneAttackAlliance", fort);
    choose("Strongest");
    defend(fort, { { titan, 500, 4 } });
    choose("Attack");
    hearAll();
    EXPECT_THAT(texts(), Contains("Iron Keel holds this island now. Look at their ships first."));
    EXPECT_EQ(stock(titan), 100);
    EXPECT_FALSE(FightManager::isShowing());
    choose("Confirm");

    // Now the player has seen the 500 Titans, but another alliance takes over while the report is
    // open. What he has seen of one holder doesn't count for the next.
    open("FleetInfoBorderAlliance", fort);
    EXPECT_THAT(texts(), Contains("500"));
    onServer([](practice::RealmState& realm, practice::AllianceState&) {
        practice::AllianceState& next = realm.part<practice::AlliancesState>().all[100];
        next.id = 100;
        next.name = "Salt Crown";
        practice::settle(realm, fort, next.id);
    });
    choose("Attack");
    EXPECT_THAT(texts(), Contains("Salt Crown holds this island now. Look at their ships first."));
}

TEST_F(StrongholdsTest, WhoHoldsAnIslandOrIsTiredAttacksNobody)
{
    defend(fort, { { bulldog, 7, 4 } });
    open("FleetInfoBorderAlliance", fort);
    // The enemy is scouted already, so this refusal can only come from the strength, 10 below
    // normal. The test doesn't restore it before the second attempt, yet that one has to name the
    // island already held as the reason.
    onServer([](practice::RealmState& realm, practice::AllianceState& own) { practice::changeStrength(realm, own, -10); });
    choose("Attack");
    EXPECT_THAT(texts(), Contains("The crews are tired. They attack nobody until they are back at full strength."));
    choose("Confirm");
    onServer([](practice::RealmState& realm, practice::AllianceState& own) { practice::settle(realm, anvilRock, own.id); });
    choose("Attack");
    EXPECT_THAT(texts(), Contains("Your alliance holds an island already. It has to leave that one first."));
}

TEST_F(StrongholdsTest, NoShipSailsWithTwoMembers)
{
    open("FleetSceneAttackAlliance", anvilRock);
    choose("Strongest");
    EXPECT_THAT(texts(), Contains("Titan"));
    // Another member attacks first, with the Titans that the player has chosen, and loses them.
    onServer([](practice::RealmState& realm, practice::AllianceState& own) {
        own.battle.navy.take(titan, 100);
        practice::tellShips(realm, own);
    });
    EXPECT_THAT(texts(), Not(Contains("Titan"))) << "they have left his places, too";
    // The rest of the alliance's ships sail, too, but the player's game isn't told.
    onServer([](practice::RealmState&, practice::AllianceState& own) { own.battle.navy.ships.clear(); });
    // The client still counts ships that the server no longer has, so the attack is sent and the
    // server has to turn it down.
    choose("Attack");
    hearAll();
    EXPECT_THAT(texts(), Contains("Some of these ships have sailed with another member."));
    EXPECT_EQ(AllianceFight::own()->IsAttacked(), nullptr);
}

TEST_F(StrongholdsTest, AGarrisonIsShownAsItIsNow)
{
    // The test uses a new count each time, 31, 32 and then 33, so a text left over from an earlier
    // state can't satisfy a later check.
    auto man = [this](int count) {
        onServer([count](practice::RealmState& realm, practice::AllianceState& own) {
            own.battle.navy.garrison = { { titan, count, 0 } };
            practice::settle(realm, fort, own.id);
            practice::tellShips(realm, own);
        });
    };
    man(31);
    open("FleetSceneGarrisonAlliance", fort);
    EXPECT_THAT(texts(), Contains("31"));
    man(32);
    hearAll();
    EXPECT_THAT(texts(), Contains("32"));
    // This count isn't announced with tellShips(). The open screen has to take it from the new
    // login.
    logInAnew([this] {
        game.server.edit("admiral", [](practice::PlayerState& state) {
            state.realm->part<practice::AlliancesState>().of(state.id)->battle.navy.garrison = { { titan, 33, 0 } };
        });
        game.server.dropConnections();
    });
    hearAll();
    EXPECT_THAT(texts(), Contains("33"));
    choose("Withdraw");
    // The alliance loses the island while the question about the withdrawal is still open. The
    // message is checked first, and settle() then gives the question time to close.
    game.server.edit("admiral", [](practice::PlayerState& state) { practice::settle(*state.realm, fort, 0); });
    hearNews();
    EXPECT_THAT(texts(), Contains("Your alliance doesn't hold this island any more."));
    settle();
    EXPECT_THAT(texts(), Not(Contains("OK"))) << "the question has gone, too";
}

TEST_F(StrongholdsTest, OnlyOfficersDecideAboutTheRefill)
{
    constexpr Point refill { 520, 820 };
    onServer([](practice::RealmState& realm, practice::AllianceState& own) {
        own.battle.navy.garrison = { { bulldog, 5, 0 } };
        practice::settle(realm, fort, own.id);
    });
    open("FleetSceneGarrisonAlliance", fort);
    bool before = AllianceFight::own()->getIsAutoFull();
    tap(refill);
    hearAll();
    EXPECT_NE(AllianceFight::own()->getIsAutoFull(), before);
    // Lowers the player's rank on the client. The flag has two values, so if it still differs from
    // `before` after the second tap, that tap has changed nothing.
    Alliance::own()->setMemberMilitaryRank("Admiral Practice", MemberInfo::Ordinary);
    tap(refill);
    hearAll();
    EXPECT_NE(AllianceFight::own()->getIsAutoFull(), before);
    EXPECT_THAT(texts(), Contains("Only the leader and the deputies can decide that."));
}

TEST_F(StrongholdsTest, TheyCloseWithTheMembership)
{
    onServer([](practice::RealmState& realm, practice::AllianceState& own) { practice::settle(realm, fort, own.id); });
    for (const char* screen : { "FleetSceneAttackAlliance", "FleetSceneGarrisonAlliance", "FleetInfoBorderAlliance" }) {
        // Counted anew for each screen. The check after open() proves that the screen has added
        // something, without which the equal count at the end would mean nothing.
        std::size_t before = director.getRunningScene()->getChildren().size();
        open(screen, fort);
        EXPECT_GT(director.getRunningScene()->getChildren().size(), before) << screen;
        ASSERT_TRUE(game.server.push("admiral", AlliancePort::clientPort, Block().b(1).t("Admiral Practice").buffer));
        hearAll();
        // Gives the toast time to go, since it would count as a child of the scene, too.
        pass(4);
        EXPECT_EQ(director.getRunningScene()->getChildren().size(), before) << screen;
        // The pushed news has ended the membership on the client alone, so a login restores it for
        // the next screen.
        logInAnew();
    }
}
