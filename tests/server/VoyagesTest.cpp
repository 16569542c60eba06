/*
 * Sends fleets across a small world of three players and checks what each voyage leaves behind:
 * battles, losses, cargo, mails, warnings and refilled defences. A test sets the stage by writing
 * straight into the players' state, hands a voyage to the one Voyages object, and then settles it
 * up to a later time. Nothing arrives, fights or comes home until settle is called, so whatever
 * should matter in a battle has to be in place before that call. The clock is a plain number that
 * the tests move forward themselves, and results are read from the players' voyages, ships,
 * resources, deeds and newest mails.
 */
#include "server/sea/Voyages.h"
#include "common/FleetRules.h"
#include "game/mail/Email.h"
#include "server/activities/Calendar.h"
#include "server/alliance/AllianceActs.h"
#include "server/escort/EscortState.h"
#include "server/login/Accounts.h"
#include "server/mail/MailboxState.h"
#include "server/sea/Neighbours.h"
#include "server/sea/Sea.h"
#include "server/tasks/Deeds.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <functional>
#include <numeric>

using namespace practice;

namespace {

constexpr int ship = 10001;
constexpr int hour = 3600;

// Folds squadrons into a number of ships for std::accumulate, so that a defence of one squadron {
// ship, 10, 1 } counts as 10 and not as 1.
int count(int sum, const FleetState& stack) { return sum + stack.count; }

class VoyagesTest : public testing::Test {
protected:
    // The name serves both as the key of the account and as the name of the role. The fixture
    // keeps the returned references for the whole test, so roles added later must not move the
    // earlier ones.
    PlayerState& add(const std::string& name) { return addRole(world, world.accounts[name], 0, name, PlayerState::settled(now)); }
    // Sends a fleet and lets an hour pass, in which it arrives.
    void sail(PlayerState& player, const PlayerState& target, int ships, int mission = 0)
    {
        VoyageState voyage;
        voyage.target = target.cell;
        voyage.targetName = target.name;
        voyage.mission = mission;
        // The third number is the place in a formation, which matters for a defence or a guard but
        // is simply 0 for the fleets sent here.
        voyage.fleets = { { ship, ships, 0 } };
        voyages.send(player, voyage, now);
        // The clock itself moves on, not just the time handed over, so that the next sail starts
        // after this one has been settled.
        voyages.settle(now += hour);
    }
    // Adds up the amounts rather than the entries, so the sum also grows when more ships join an
    // entry that is there already.
    static int broken(const PlayerState& player)
    {
        auto count = [](int sum, const auto& entry) { return sum + entry.second; };
        return std::accumulate(player.damagedShips.begin(), player.damagedShips.end(), 0, count);
    }

    // The player's newest mail, a report of a battle, as his game reads it
    static engine::Ref<Email> reportTo(const PlayerState& player)
    {
        // The server writes the details and the client's own class reads them back from the same
        // buffer, so a test that uses this fails as soon as the two disagree about the format. The
        // player needs at least one mail, since back() has no meaning on an empty list.
        client::IoBuffer details;
        mailsOf(player).back().writeDetails(details);
        auto report = engine::make<Email>();
        report->setType(Email::Report);
        report->readFightDetail(&details);
        return report;
    }

    // The order of these members matters, because they are initialised from top to bottom: voyages
    // is built on the world, and add needs both the world and the time before it can create the
    // three players.
    World world;
    Voyages voyages { world, 0 };
    int now = 1'000'000'000;
    PlayerState& anna = add("Anna");
    PlayerState& bob = add("Bob");
    PlayerState& carl = add("Carl");
};

} // namespace

TEST_F(VoyagesTest, AGuestFightsForTheHomeAndBearsHisOwnLosses)
{
    anna.defence = { { ship, 5, 0 } };
    sail(bob, anna, 40, FleetRules::coverMission);
    ASSERT_EQ(anna.voyages.size(), 1u);
    // The fleet is listed with its host as well as with its sender, under one id, which is why
    // Anna's entry can be used to look up Bob's.
    int guest = anna.voyages.front().id;
    int before = broken(bob);

    // Bob's fleet only fights for Anna once she has chosen it.
    sail(carl, anna, 1);
    EXPECT_EQ(bob.findVoyage(guest)->fleets.front().count, 40);
    anna.coverFleet = guest;
    sail(carl, anna, 60);
    // The guest may have gone down altogether, in which case there is no voyage to ask and 0 ships
    // are left.
    int left = bob.findVoyage(guest) ? bob.findVoyage(guest)->fleets.front().count : 0;
    EXPECT_LT(left, 40);
    EXPECT_GT(broken(bob), before);
    // Both lists must tell the same number after the fight; a loss written to only one of them
    // would show here.
    EXPECT_EQ(anna.findVoyage(guest) ? anna.findVoyage(guest)->fleets.front().count : 0, left);
    // One battle gives three kinds of report: 2 for the attacker, 8 for the host whose guest
    // fought, and 9 for the guest himself.
    EXPECT_EQ(mailsOf(carl).back().fightType, 2);
    EXPECT_EQ(mailsOf(anna).back().fightType, 8);
    EXPECT_EQ(mailsOf(bob).back().fightType, 9);

    // With no ships of her own and 900 against her, Anna's guest is lost. His fleet must then
    // vanish from both lists, and her choice must fall back to 0 instead of naming a fleet that is
    // gone.
    anna.defence.clear();
    sail(carl, anna, 900);
    EXPECT_EQ(bob.findVoyage(guest), nullptr);
    EXPECT_EQ(anna.findVoyage(guest), nullptr);
    EXPECT_EQ(anna.coverFleet, 0);
}

TEST_F(VoyagesTest, AGuestFightsWithHisOwnSkills)
{
    constexpr int attack = 1001, highest = 20;
    bob.skills[attack] = highest;
    // Only Bob keeps any skill, so if the fleet is to hold out with 50 ships against 55, it must
    // be his skill that counts and not that of his host.
    for (PlayerState* player : { &anna, &carl })
        player->skills.clear();
    for (int fight = 0; fight < 5; ++fight) {
        sail(bob, anna, 50, FleetRules::coverMission);
        // Each round brings a new fleet with a new id, so the choice has to be made again before
        // Carl arrives.
        anna.coverFleet = bob.voyages.back().id;
        sail(carl, anna, 55);
        EXPECT_NE(bob.findVoyage(anna.coverFleet), nullptr) << fight;
    }
}

TEST_F(VoyagesTest, ANewFleetTakesNoPlaceOfOneThatIsStillOut)
{
    // Nothing is settled between the two sends, so the first fleet is still at sea when the second
    // asks for an id.
    const VoyageState voyage { .target = anna.cell, .mission = FleetRules::coverMission, .fleets = { { ship, 1, 0 } } };
    voyages.send(bob, voyage, now);
    bob.lastVoyage += 999; // after 999 more voyages, the next one would get the id of the first, if nobody checked
    voyages.send(bob, voyage, now);
    EXPECT_EQ(bob.voyages.size(), 2u);
}

TEST_F(VoyagesTest, NobodyIsWarnedOfAFleetThatComesNoMore)
{
    auto isWarned = [&] {
        constexpr int pushAlarm = 20;
        // Taking the news also empties it. The later checks rely on this: they would otherwise
        // find the alarm of the first fleet again.
        std::vector<Push> news = anna.takeNews(now);
        // The kind of a push is its first byte. Reading it moves the buffer on, which is why the
        // pushes are not const here.
        return std::ranges::any_of(news, [](Push& push) { return push.payload.readByte() == pushAlarm; });
    };
    const VoyageState attack { .target = anna.cell, .targetName = anna.name, .fleets = { { ship, 1, 0 } } };
    voyages.send(bob, attack, now);
    EXPECT_TRUE(isWarned());
    voyages.send(bob, attack, now);
    // The fleet turns back after one second, before Anna has asked for news, so the alarm that was
    // due for it must be dropped.
    voyages.callBack(bob, bob.voyages.back(), now + 1);
    EXPECT_FALSE(isWarned());
    sail(carl, anna, 1); // the battle is over before Anna hears any news
    EXPECT_FALSE(isWarned());
}

TEST_F(VoyagesTest, OnlyWhoComesToFightIsDrawnAsAnEnemy)
{
    // This voyage is never sent. Its two ends, its mission and the cell of the viewer are enough
    // to decide the colour.
    VoyageState voyage;
    voyage.source = bob.cell;
    voyage.target = anna.cell;
    auto colorFor = [&](const PlayerState& viewer) {
        client::IoBuffer route;
        Sea::writeRoute(route, voyage, viewer.cell, now);
        // The colour is the last byte of the route, and the values of the enum below are the
        // numbers expected there.
        return int(route.unread().back());
    };
    enum { Own = 1, Enemy, Other };
    EXPECT_EQ(colorFor(bob), Own);
    EXPECT_EQ(colorFor(anna), Enemy);
    EXPECT_EQ(colorFor(carl), Other);
    // The same fleet on the same way is no longer an enemy to its target once it comes to guard.
    voyage.mission = FleetRules::coverMission;
    EXPECT_EQ(colorFor(anna), Other);
}

TEST_F(VoyagesTest, ANeighbourWhomNobodyPlaysAnswersAnAttackInKind)
{
    // A standing fleet marks a port that the server runs. It is what muster posts from, and what
    // lost ships are replaced by.
    anna.standingFleet = anna.ships;
    muster(anna);
    int before = std::accumulate(anna.defence.begin(), anna.defence.end(), 0, count);
    ASSERT_GT(before, 0);
    anna.resources[PlayerState::Metal] = bob.resources[PlayerState::Metal] = 100'000;
    // Read before the battle, to prove further down that there was something to plunder.
    std::int64_t reach = anna.loot(PlayerState::Metal);

    sail(bob, anna, 500); // within this hour the fleet also comes home, and the neighbour's answer arrives
    // Two battles fit into the hour. Bob's own attack is reported first, as 2, and then the
    // neighbour's visit to him as 3, so the older report is the last but one.
    EXPECT_EQ(mailsOf(bob)[mailsOf(bob).size() - 2].fightType, 2);
    EXPECT_EQ(mailsOf(bob).back().fightType, 3);
    EXPECT_EQ(timesOf(bob, Deed::Attack), 1);
    EXPECT_GT(timesOf(bob, Deed::Sinking), 0);
    EXPECT_LT(anna.prosperity, PlayerState::settled(now).prosperity);
    EXPECT_GT(reach, 0);
    EXPECT_TRUE(bob.voyages.empty());
    EXPECT_EQ(std::accumulate(anna.defence.begin(), anna.defence.end(), 0, count), before); // the server has replaced the lost ships

    // The neighbour answers an attack only once.
    std::size_t mails = mailsOf(bob).size();
    voyages.settle(now += hour);
    EXPECT_EQ(mailsOf(bob).size(), mails);
}

TEST_F(VoyagesTest, ANeighboursNewShipsForThoseThatHeLostAreNoneThatHeBuilt)
{
    anna.standingFleet = anna.ships;
    muster(anna);
    // Counts the ships she owns before any loss as deeds, which gives the number that must not
    // change.
    countEarlierDeeds(anna);
    const int ships = timesOf(anna, Deed::Ship);
    sail(bob, anna, 500);
    // Replaces what Bob has sunk. If the next count took these ships for new ones, the deed would
    // grow after every lost battle.
    muster(anna);
    countEarlierDeeds(anna); // the server does this at each start
    EXPECT_EQ(timesOf(anna, Deed::Ship), ships);
}

TEST_F(VoyagesTest, TheStrongestShipsGuardAPortThatNobodyPlays)
{
    constexpr int stealthShip = 10081;
    anna.standingFleet = anna.ships = { { stealthShip, 10 } };
    // Eight kinds, 10001 to 10008, join the stealth ship with ten ships each, so only the kind can
    // decide who stands guard.
    for (int sid = ship; sid < ship + 8; ++sid)
        anna.standingFleet[sid] = anna.ships[sid] = 10;
    muster(anna);
    std::vector<int> guards;
    for (const FleetState& squadron : anna.defence)
        guards.push_back(squadron.sid);
    // Six squadrons are posted, 10003 to 10008. The two weakest kinds stay in port, and so does
    // the stealth ship, although its sid is the highest of all.
    EXPECT_EQ(guards, (std::vector { ship + 2, ship + 3, ship + 4, ship + 5, ship + 6, ship + 7 }));
}

TEST_F(VoyagesTest, TheDefenceIsRefilledFromThePortIfThePlayerWantsThat)
{
    for (bool wants : { true, false }) {
        // In options, 1 asks for the refill and 0 declines it.
        anna.options = wants ? 1 : 0;
        // The guard is the formation the player has chosen, the defence is what is left of it at
        // the moment. Both are set anew because the round before has changed them.
        anna.defence = anna.guard = { { ship, 10, 1 } };
        anna.ships = { { ship, 100 } };
        sail(bob, anna, 5000);
        // All ten defenders sink under 5000 ships. With the option on, ten of the 100 in port take
        // their place and 90 remain; with it off, the post stays empty and the port keeps its 100.
        EXPECT_EQ(std::accumulate(anna.defence.begin(), anna.defence.end(), 0, count), wants ? 10 : 0);
        EXPECT_EQ(anna.ships[ship], wants ? 90 : 100);
        // Clears away what Bob still has at sea, so that it does not reach into the next round.
        bob.voyages.clear();
    }
}

TEST_F(VoyagesTest, TheBestShipsInPortFightForWhoHasNeverChosenADefence)
{
    constexpr int better = 10005;
    for (bool wants : { true, false }) {
        anna.options = wants ? 1 : 0;
        anna.defence.clear();
        anna.guard.clear();
        anna.ships = { { better, 50 } };
        sail(bob, anna, 1);
        // The deeds add up over both rounds: none after the first, in which the ships in port beat
        // Bob off, and one after the second, in which nobody meets him.
        EXPECT_EQ(timesOf(bob, Deed::Raid), wants ? 0 : 1);
        EXPECT_EQ(anna.ships, (std::map<int, int> { { better, 50 } }));
        // The ships were only lent for the battle. They are back in port afterwards, all 50 of
        // them, and no defence is left standing in the player's name.
        EXPECT_TRUE(anna.defence.empty());
    }
}

TEST_F(VoyagesTest, ADefenceThatTheServerHasPostedIsRefilledToo)
{
    anna.options = 1;
    // Without an earlier choice, the refill can rest only on what muster does for this port.
    anna.guard.clear();
    anna.standingFleet = anna.ships;
    muster(anna);
    int before = std::accumulate(anna.defence.begin(), anna.defence.end(), 0, count);
    ASSERT_GT(before, 0);

    // The exchange empties the defence and hands its ships to the port in one step, so no ship is
    // counted in both places.
    anna.returnShips(std::exchange(anna.defence, {})); // ships also come back this way when a player cancels a refit
    anna.refillDefence();
    EXPECT_EQ(std::accumulate(anna.defence.begin(), anna.defence.end(), 0, count), before);
}

TEST_F(VoyagesTest, TheBestIdleShipsHoldAnEmptyPlaceUntilItsOwnAreBack)
{
    constexpr int better = 10004, best = 10005, slot = 1;
    anna.options = 1;
    anna.defence.clear();
    anna.guard = { { ship, 10, slot } };
    // None of the ships that belong in the place are in port, so others must stand in. Eight of
    // the best kind are preferred to 50 of the next one: strength goes before number.
    anna.ships = { { better, 50 }, { best, 8 } };
    anna.refillDefence();
    ASSERT_EQ(anna.defence.size(), 1u);
    EXPECT_EQ(anna.defence.front().sid, best);
    EXPECT_EQ(anna.defence.front().count, 8);

    anna.returnShips({ { ship, 12 } });
    anna.refillDefence();
    ASSERT_EQ(anna.defence.size(), 1u);
    EXPECT_EQ(anna.defence.front().sid, ship);
    EXPECT_EQ(anna.defence.front().count, 10);
    EXPECT_EQ(anna.ships, (std::map<int, int> { { ship, 2 }, { better, 50 }, { best, 8 } }));
}

TEST_F(VoyagesTest, WarehousesKeepTheirShareFromRaiders)
{
    anna.defence.clear();
    // So many ships have more room than the port has to give, so the limit of the loot is set by
    // the warehouses and not by the holds.
    VoyageState voyage { .target = anna.cell, .fleets = { { ship, 5000, 0 } } };
    voyages.send(bob, voyage, now);
    int arrival = bob.voyages.front().endsAt;
    // Brings Anna's stores up to the moment of the raid. What she produces on the way would
    // otherwise be missing from the numbers compared below.
    anna.advance(arrival);
    std::int64_t reach = anna.loot(PlayerState::Oil), had = anna.resources[PlayerState::Oil];
    ASSERT_GT(reach, 0);
    ASSERT_LT(reach, had / 2);
    voyages.settle(arrival);
    EXPECT_EQ(bob.voyages.front().cargo[PlayerState::Oil], reach);
    EXPECT_LT(anna.resources[PlayerState::Oil], had);
}

TEST_F(VoyagesTest, NobodyIsPlunderedWhomNoFleetMayFight)
{
    constexpr int boss = 800;
    auto ally = [&] {
        // The alliance lasts beyond its round, so this case has to come last.
        found(*anna.realm, { .name = "Gulls", .leader = anna.id }, now);
        anna.realm->part<AlliancesState>().of(anna.id)->members.push_back({ .id = bob.id });
    };
    const struct {
        const char* whom;
        int islandSid;
        std::function<void()> happensMeanwhile;
    } cases[] {
        { "who lives where a boss was", boss, [] {} },
        { "who has no name yet", 0, [&] { anna.isCreated = false; } },
        { "an ally", 0, ally },
    };
    for (const auto& one : cases) {
        anna.isCreated = true;
        const std::size_t mails = mailsOf(bob).size();
        // The fleet leaves while it may still fight; only then does the reason against it arise.
        // The check must therefore be made on arrival.
        voyages.send(bob, { .target = anna.cell, .islandSid = one.islandSid, .fleets = { { ship, 40, 0 } } }, now);
        one.happensMeanwhile();
        // Stops at the arrival itself, to catch the fleet as it turns back with all its 40 ships.
        voyages.settle(now = bob.voyages.front().endsAt);
        ASSERT_EQ(bob.voyages.size(), 1u) << one.whom;
        EXPECT_TRUE(bob.voyages.front().returns) << one.whom;
        EXPECT_EQ(bob.voyages.front().fleets.front().count, 40) << one.whom;
        EXPECT_EQ(mailsOf(bob).size(), mails + 1) << one.whom;
        EXPECT_EQ(timesOf(bob, Deed::Raid), 0) << one.whom;
        // Brings the fleet home, because the next round expects its own voyage at the front of the
        // list.
        voyages.settle(now += hour);
    }
    EXPECT_EQ(mailsOf(bob).back().title, "No fight with Anna");
    sail(bob, anna, 40, FleetRules::coverMission);
    ASSERT_EQ(anna.voyages.size(), 1u);
    EXPECT_TRUE(anna.voyages.front().stays) << "an ally guards him";
}

TEST_F(VoyagesTest, NewcomersLiveWhereNobodyHoldsTheirFirstIsland)
{
    const int home = Sea(world, 0).findHome();
    // The target lies one column further and one row back from the free home. Holding it must make
    // the sea offer newcomers another place.
    voyages.send(anna, { .target = home + 1 - Sea::columns, .islandSid = 101, .fleets = { { ship, 500, 0 } } }, now);
    voyages.settle(now = anna.voyages.front().endsAt);
    ASSERT_TRUE(anna.voyages.front().stays);
    EXPECT_NE(Sea(world, 0).findHome(), home);
}

TEST_F(VoyagesTest, WhoLeadsARaceGetsHisPrizeThoughTheServerIsOffAsItEnds)
{
    constexpr int pointsRace = 26;
    voyages.settle(now);
    const int start = roundOf(*anna.realm, pointsRace, now + hour).startsAt;
    // The server sees the round begin and Anna's two fights, then jumps twelve hours in a single
    // step.
    voyages.settle(start + 1);
    note(anna, Deed::ArenaFight, 2);
    voyages.settle(start + 2);
    voyages.settle(start + 12 * hour);
    EXPECT_EQ(std::ranges::count(mailsOf(anna), "Your rank in the race", &MailState::title), 1);
}

TEST_F(VoyagesTest, NobodyFightsForAnIslandThatHisOwnSideHolds)
{
    AlliancesState& alliances = anna.realm->part<AlliancesState>();
    found(*anna.realm, { .name = "Gulls", .leader = anna.id }, now);
    alliances.of(anna.id)->members.push_back({ .id = bob.id });
    // One column further and one row back from Anna's port.
    const int island = anna.cell + 1 - Sea::columns;
    auto reportOf = [&](PlayerState& player) {
        voyages.send(player, { .target = island, .islandSid = 101, .fleets = { { ship, 500, 0 } } }, now);
        // Goes no further than the arrival, where it is decided whether a fleet stays, fights or
        // turns back.
        voyages.settle(now = player.voyages.back().endsAt);
        return mailsOf(player).empty() ? 0 : mailsOf(player).back().fightType;
    };
    reportOf(anna);
    EXPECT_TRUE(anna.voyages.back().stays);
    EXPECT_EQ(reportOf(anna), 6);
    EXPECT_TRUE(anna.voyages.back().returns);
    EXPECT_EQ(reportOf(bob), 10);
    // Only the fleet that took the island counts as an attack. The second one, and Bob's, met
    // their own side and turned back.
    EXPECT_EQ(timesOf(anna, Deed::Attack), 1);
    EXPECT_EQ(timesOf(bob, Deed::Attack), 0);
    EXPECT_EQ(reportOf(carl), 5); // the report of a battle
}

TEST_F(VoyagesTest, IslandsOfGemsRewardPatience)
{
    constexpr int poorest = 1101; // this island yields a gem in twenty minutes
    constexpr int stealthShip = 10081; // this ship can carry nothing
    const struct {
        // A gem every twenty minutes makes 3 in an hour, 30 in ten and 75 in 25; what is added to
        // these is the reward for staying long. The last case expects the same 105 gems of a ship
        // without holds, since gems need no room.
        int hours, gems, ship;
    } cases[] { { 1, 3, ship }, { 10, 30 + 6, ship }, { 25, 75 + 30, ship }, { 25, 75 + 30, stealthShip } };
    for (auto [hours, gems, sid] : cases) {
        VoyageState voyage { .target = anna.cell + 1 - Sea::columns, .islandSid = poorest, .fleets = { { sid, 500, 0 } } };
        voyages.send(anna, voyage, now);
        now = anna.voyages.back().endsAt;
        voyages.settle(now);
        ASSERT_TRUE(anna.voyages.back().stays) << hours;
        // The stay is counted from the arrival, where the clock was set above, and ends one second
        // after the full hour.
        now += hours * hour + 1;
        voyages.callBack(anna, anna.voyages.back(), now);
        EXPECT_EQ(anna.voyages.back().cargo[PlayerState::Gems], gems) << hours;
        voyages.settle(now += hour);
    }
}

TEST_F(VoyagesTest, AFleetThatComesHomeByItselfBringsItsGemsAfterADay)
{
    const std::int64_t had = anna.resources[PlayerState::Gems];
    voyages.send(
        anna, { .target = anna.cell + 1 - Sea::columns, .islandSid = 1101, .fleets = { { ship, 500, 0 } }, .returnsAt = 100 }, now);
    // The day is counted from departure here, so the fleet has not yet spent 24 hours at the
    // island. One more hour completes its day and also brings it home, with 3 gems for each of 24
    // hours, 72, and 28 more.
    voyages.settle(now += 24 * hour);
    EXPECT_TRUE(anna.voyages.back().stays);
    voyages.settle(now += hour);
    EXPECT_TRUE(anna.voyages.empty());
    EXPECT_EQ(anna.resources[PlayerState::Gems], had + 72 + 28);
}

TEST_F(VoyagesTest, WhatHappensWhileTheServerIsOffKeepsItsOrder)
{
    const int island = anna.cell + 1 - Sea::columns;
    voyages.send(anna, { .target = island, .islandSid = 101, .fleets = { { ship, 500, 0 } }, .returnsAt = 100 }, now);
    voyages.settle(now = anna.voyages.back().endsAt);
    voyages.send(carl, { .target = island, .islandSid = 101, .fleets = { { ship, 5, 0 } } }, now);
    voyages.settle(now + 300 * hour); // longer than Anna's fleet needs to fill its holds
    EXPECT_EQ(std::ranges::count(mailsOf(carl), 5, &MailState::fightType), 1); // Anna's fleet was still at the island when Carl's arrived
}

TEST_F(VoyagesTest, AFullFleetComesHomeAndSaysWithWhat)
{
    std::int64_t had = anna.resources[PlayerState::Metal];
    VoyageState voyage { .target = anna.cell + 1 - Sea::columns, .islandSid = 101, .fleets = { { ship, 5, 0 } }, .returnsAt = 100 };
    voyages.send(anna, voyage, now);
    // Noted while the voyage exists, since it is gone once the fleet is home.
    std::int64_t room = anna.voyages.back().limit;
    voyages.settle(now += 24 * hour);
    EXPECT_TRUE(anna.voyages.empty());
    EXPECT_GT(anna.resources[PlayerState::Metal], had);
    // The space before the number keeps a longer one from matching: 500 would otherwise be found
    // in 1500.
    EXPECT_NE(mailsOf(anna).back().text.find(' ' + std::to_string(room) + " metal"), std::string::npos) << mailsOf(anna).back().text;
}

TEST_F(VoyagesTest, WhoHoldsHisIslandHearsWhatIsLeftOfHisFleet)
{
    VoyageState voyage { .target = anna.cell + 1 - Sea::columns, .islandSid = 101, .fleets = { { ship, 60, 0 } } };
    voyages.send(anna, voyage, now);
    voyages.settle(now += hour);
    // A copy, because the battle changes the voyage itself.
    const VoyageState before = anna.voyages.back();
    ASSERT_TRUE(before.stays);
    // Forgets the news of the arrival, so that an entry found at the end can only come from the
    // battle.
    anna.news.voyages.clear();
    voyage.fleets = { { ship, 40, 0 } };
    voyages.send(bob, voyage, now);
    voyages.settle(now += hour);
    const VoyageState* left = anna.findVoyage(before.id);
    ASSERT_TRUE(left && left->stays);
    EXPECT_LT(left->fleets.front().count, 60);
    // Fewer ships have less room, so the limit must shrink with the fleet.
    EXPECT_LT(left->limit, before.limit);
    EXPECT_TRUE(anna.news.voyages.contains(before.id));
}

TEST_F(VoyagesTest, AReportTellsWhatHasSunkWithTheFleetThatGatheredIt)
{
    const int island = anna.cell + 1 - Sea::columns;
    VoyageState voyage { .target = island, .islandSid = 101, .fleets = { { ship, 5, 0 } } };
    voyages.send(anna, voyage, now);
    voyages.settle(now += hour);
    ASSERT_TRUE(anna.voyages.back().stays);
    voyage.fleets = { { ship, 5000, 0 } };
    voyages.send(bob, voyage, now);
    voyages.settle(now += hour);
    ASSERT_TRUE(anna.voyages.empty());
    for (const PlayerState* reader : { &anna, &bob }) {
        // The client's list counts resources from one higher than the server does. For Anna the
        // metal is a loss and below zero; for Bob it must not be.
        const std::int64_t metal = reportTo(*reader)->getResourceInfoDic().at(PlayerState::Metal + 1);
        EXPECT_EQ(metal < 0, reader == &anna) << metal;
    }
}

TEST_F(VoyagesTest, AReportNamesTheAlliancesOfBothSides)
{
    found(*anna.realm, { .name = "Terns", .leader = anna.id }, now);
    for (const char* gulls : { "", "Gulls" }) {
        if (*gulls)
            found(*bob.realm, { .name = gulls, .leader = bob.id }, now);
        sail(bob, anna, 5);
        // Both readers must find the same names on the same sides, whether they attacked or were
        // attacked.
        for (const PlayerState* reader : { &anna, &bob }) {
            EXPECT_EQ(reportTo(*reader)->getAttackerAllianName(), gulls);
            EXPECT_EQ(reportTo(*reader)->getDefenderAllianName(), "Terns");
        }
    }
}

TEST_F(VoyagesTest, WhoGivesUpHisAccountTakesHisFleetsAlong)
{
    sail(anna, bob, 40, FleetRules::coverMission);
    sail(carl, anna, 40, FleetRules::coverMission);
    // Not settled, so this fleet is still under way when its target disappears.
    voyages.send(bob, { .target = anna.cell, .fleets = { { ship, 10, 0 } } }, now);
    anna.realm->part<ConvoysState>().runs.push_back({ .id = 1, .player = anna.id, .endsAt = now + hour });
    // Kept for later, as Anna's state is not to be read once her account is given up.
    const int home = anna.cell;
    const std::size_t mails = mailsOf(carl).size();

    giveUpAccount(world, "Anna", now);
    EXPECT_TRUE(bob.realm->part<ConvoysState>().runs.empty());
    ASSERT_EQ(bob.voyages.size(), 1u); // Bob's own fleet
    EXPECT_TRUE(bob.voyages.front().returns);
    EXPECT_TRUE(carl.voyages.front().returns);
    EXPECT_EQ(mailsOf(carl).size(), mails + 1);
    // A new player moves into the empty cell while fleets are still on their way back, and none of
    // them may end up with her.
    PlayerState& dora = add("Dora");
    dora.cell = home;
    voyages.settle(now += 2 * hour);
    EXPECT_TRUE(dora.voyages.empty() && bob.voyages.empty() && carl.voyages.empty());
    EXPECT_EQ(mailsOf(bob).back().kind, 2); // the report of a return without a battle
}
