/*
 * Checks how alliances win, hold and lose islands, and what a held island brings. The fixture sets
 * up one realm with the admiral's alliance and its rivals. Tests put an island into somebody's
 * hands with settle(), force a battle with attackIsland(), or let time pass by calling
 * realm.advance() with a growing `now`. They then read the outcome from the realm's holders,
 * reports and chat, or from the admiral's own state.
 */
#include "client/ClientHelpers.h"
#include "server/Strangers.h"
#include "server/activities/Week.h"
#include "server/alliancebattle/Islands.h"
#include "server/arena/ArenaState.h"
#include "server/chat/ChatState.h"
#include "server/login/Accounts.h"
#include "server/titles/TitlesState.h"

#include <algorithm>
#include <gtest/gtest.h>

using namespace practice;

namespace {

// A world with the admiral's alliance and those that the server leads
class IslandBattlesTest : public testing::Test {
protected:
    // `world`, `realm` and `now` have their initial values before this body runs, although they
    // stand below. `realm` refers into `world` and so must stay declared after it.
    IslandBattlesTest()
    {
        addStrangers(world);
        addRole(world, world.accounts["admiral"], 0, "Admiral", PlayerState::veteran(now));
        admiral().advance(now);
    }
    PlayerState& admiral() { return world.accounts["admiral"].roles.begin()->second.state; }
    // Looks the alliance up anew at each call. The admiral must belong to one, since the pointer
    // is followed without a check.
    AllianceState& home() { return *realm.part<AlliancesState>().of(admiral().id); }

    World world;
    RealmState& realm = *world.realms[0];
    int now = client::currentTimeSeconds();
};

} // namespace

// Lets an evening pass in which no player does anything.
TEST_F(IslandBattlesTest, MembersAndRivalsFightByThemselvesAndNoShipGetsLost)
{
    constexpr int evening = 3600, step = 20;
    EXPECT_FALSE(home().battle.navy.ships.empty());
    bool hasHeld = false;
    for (int end = now + evening; now < end; now += step) {
        realm.advance(now);
        // Remembers a success at any step, because rivals may have taken the island back by the
        // end of the evening.
        hasHeld = hasHeld || islandOf(realm, home().id);
    }
    EXPECT_TRUE(hasHeld);

    // Balances the books for each type of ship: what members have given, less what the reports
    // call lost, must be what the navy still has. If 50 were given and 12 lost, 38 must be left.
    // This works only while the list of reports still holds all battles of the evening.
    std::map<int, int> expected;
    for (const auto& [player, ships] : home().battle.navy.given)
        for (auto [sid, count] : ships)
            expected[sid] += count;
    int defended = 0;
    for (const IslandReportState& report : realm.part<AllianceBattlesState>().islands.reports)
        for (const ReportSideState* side : { &report.attacker, &report.defender })
            for (auto [sid, count] : side->lost)
                if (side->id == home().id) {
                    // A loss of ships that nobody gave would start from 0 and go below it, so the
                    // comparison at the end would notice that, too.
                    expected[sid] -= count;
                    // Counts entries of lost ships and not battles: a defence that costs two types
                    // of ships adds 2.
                    defended += side == &report.defender;
                }
    EXPECT_GT(defended, 0) << "rivals come, too";
    for (auto [sid, count] : expected)
        EXPECT_EQ(home().battle.navy.countOf(sid), count) << sid;
}

TEST_F(IslandBattlesTest, WhoHoldsAnIslandHasItsBonus)
{
    constexpr int anvilRock = 15001, metal = 201;
    int before = admiral().bonus(metal);
    settle(realm, anvilRock, home().id);
    // No time passes here, but the admiral must be advanced after the island has changed hands,
    // before his bonus is read.
    admiral().advance(now);
    EXPECT_EQ(admiral().bonus(metal), before + 10);
    // Holder 0 means that the island belongs to nobody.
    settle(realm, anvilRock, 0);
    admiral().advance(now);
    EXPECT_EQ(admiral().bonus(metal), before);
}

TEST_F(IslandBattlesTest, MembersHearInTheirChatThatTheirIslandIsLost)
{
    constexpr int anvilRock = 15001, bulldog = 10001;
    settle(realm, anvilRock, home().id);
    // One ship against a thousand leaves nothing to luck, so the attack surely takes the island.
    home().battle.navy.garrison = { { bulldog, 1, 0 } };
    AllianceState& rivals = realm.part<AlliancesState>().all.begin()->second;
    attackIsland(realm, rivals, anvilRock, { { bulldog, 1000, 0 } }, now);
    // Without this conquest there would be no loss to tell of, so the test stops here if it fails.
    ASSERT_EQ(islandOf(realm, rivals.id), anvilRock);
    EXPECT_TRUE(std::ranges::any_of(realm.part<ChatState>().lines,
        [&](const LineState& line) { return line.alliance == home().id && line.text == rivals.name + " has taken Anvil Rock from us!"; }));
}

TEST_F(IslandBattlesTest, AnAlliancesSkillsHelpItsFleet)
{
    constexpr int anvilRock = 15001, bulldog = 10001, submarines = 3002, battleships = 3001, highest = 30, attacks = 20;
    AllianceState& rivals = realm.part<AlliancesState>().all.begin()->second;
    // Clears the skills of both sides, so that the one under test makes the difference.
    home().skills = rivals.skills = {};
    auto victories = [&](int skill) {
        home().skills = { { skill, { .level = highest } } };
        int won = 0;
        for (int i = 0; i < attacks; ++i) {
            // Each attack starts from the same position. Otherwise a conquest, sunken ships or a
            // changed strength would carry over into the next one.
            settle(realm, anvilRock, rivals.id);
            // The defenders are slightly stronger, 55 against 50, which leaves room for a skill to
            // turn the battle.
            rivals.battle.navy.garrison = { { bulldog, 55, 0 } };
            home().battle.navy.strength = rivals.battle.navy.strength = 0;
            attackIsland(realm, home(), anvilRock, { { bulldog, 50, 0 } }, now + i);
            won += islandOf(realm, home().id) == anvilRock;
        }
        return won;
    };
    // The right skill must win by a clear margin, since luck plays a part: if the submarines'
    // skill brings 8 victories of 20, the battleships' must bring at least 14.
    EXPECT_GT(victories(battleships), victories(submarines) + attacks / 4);
}

TEST_F(IslandBattlesTest, ScholarsTeachWhoeverHoldsTheirIsland)
{
    constexpr int fortThunder = 15006, tenMinutes = 600, step = 20;
    const AllianceState& rivals = realm.part<AlliancesState>().all.begin()->second;
    ASSERT_TRUE(rivals.isLedByServer) << "players can join it, too";
    settle(realm, fortThunder, rivals.id);
    // Keeps others away for 1200 seconds, longer than the 640 that the loop lasts, so the rivals
    // can't lose the island before they gain from it.
    realm.part<AllianceBattlesState>().islands.calmUntil[fortThunder] = now + 2 * tenMinutes;
    for (int end = now + tenMinutes + 2 * step; now < end; now += step)
        realm.advance(now);
    EXPECT_TRUE(std::ranges::any_of(realm.part<AllianceBattlesState>().islands.reports,
        [&](const IslandReportState& report) { return report.type == IslandReportState::Gain && report.attacker.id == rivals.id; }));
}

TEST_F(IslandBattlesTest, NobodySailsToAnIslandThatWasJustFoughtOver)
{
    constexpr int calm = 1800, evening = 3600, step = 60;
    auto holder = realm.part<AlliancesState>().all.begin();
    for (int island : fightIslands()) {
        // Gives each island to another alliance, so there must be at least as many alliances as
        // islands.
        settle(realm, island, (holder++)->first);
        realm.part<AllianceBattlesState>().islands.calmUntil[island] = now + calm;
    }
    // This must be a copy; a reference would change along with the holders and make both
    // comparisons worthless.
    const std::map<int, int> held = realm.part<AllianceBattlesState>().islands.holders;
    // The last step falls 60 seconds before the calm ends, and the next loop begins exactly at its
    // end.
    for (int end = now + calm; now < end; now += step)
        realm.advance(now);
    EXPECT_EQ(realm.part<AllianceBattlesState>().islands.holders, held);
    for (int end = now + evening; now < end; now += step)
        realm.advance(now);
    EXPECT_NE(realm.part<AllianceBattlesState>().islands.holders, held);
}

TEST_F(IslandBattlesTest, WhoHoldsAnIslandOnMondayWearsItsTitlesForAWeek)
{
    constexpr int fortThunder = 15006, shield = 15, lordOfIslands = 16, masterDuellist = 17, aMinute = 60;
    admiral().part<TitlesState>() = {};
    realm.part<ArenaRankingState>().places = { admiral().id };
    settle(realm, fortThunder, home().id);
    realm.advance(now);
    EXPECT_FALSE(admiral().part<TitlesState>().won.contains(lordOfIslands));

    const int monday = now + secondsToNextWeek(now);
    // Notes the present week as already dealt with, so that Monday is the first change of week
    // that the realm sees.
    realm.part<TitleWeekState>().week = weekOf(now);
    // Nobody may take the fort before the titles are given, hence the calm until a minute after
    // the week begins.
    realm.part<AllianceBattlesState>().islands.calmUntil[fortThunder] = monday + aMinute;
    realm.advance(monday);
    for (int title : { shield, lordOfIslands, masterDuellist })
        EXPECT_TRUE(admiral().part<TitlesState>().won.contains(title)) << title;
    // Two minutes into the following week the titles have run out. Only the admiral is advanced,
    // so the realm can't award them again.
    admiral().advance(monday + secondsToNextWeek(monday) + 2 * aMinute);
    EXPECT_TRUE(admiral().part<TitlesState>().won.empty());
}
