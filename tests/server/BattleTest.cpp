/*
 * Fights many battles between small fleets and compares how often a side wins, how many ships it
 * loses, and what it gets from skills, research, officers and equipment. A Battle takes the
 * attacker, the defender and a seed, and the same seed gives the same luck. Two variants are
 * therefore fought with the same row of seeds, so that a difference in the count comes from the
 * variant; where something must have no effect, the counts have to be equal. BattleSide::of draws
 * a side's bonuses from a PlayerState, while sides written out by hand have only what the test
 * gives them.
 */
#include "server/sea/Battle.h"
#include "client/ClientHelpers.h"
#include "common/RuinsEnemy.h"
#include "server/equipment/ArmouryState.h"

#include <gtest/gtest.h>

#include <cmath>
#include <set>

using namespace practice;

namespace {

constexpr int battleship = 10001;
constexpr int battles = 100;

// Number of battles that the player's fleet wins against a slightly larger one.
int victories(const PlayerState& player)
{
    // 100 ships against 108. The odds must leave a plain player some defeats, or a bonus would
    // have nothing to improve.
    const std::vector<FleetState> fleet { { battleship, 50, 0 }, { battleship, 50, 1 } };
    const std::vector<FleetState> other { { battleship, 54, 0 }, { battleship, 54, 1 } };
    int won = 0;
    for (unsigned seed = 0; seed < battles; ++seed)
        won += Battle(BattleSide::of(player, fleet), { "Boris", 1, { BattleSide::ships(other) } }, seed).attackerWins();
    return won;
}

// The strength of a fleet as the game works it out for scouts' reports.
double strengthOf(const ShipStack& ships)
{
    const Template& data = *Catalog::shipped().find("propFactory", ships.sid);
    // Zero means that the stack has no value of its own, and then the one from the ship's template
    // counts.
    double attack = ships.attack ? ships.attack : data.number("attack");
    double life = ships.life ? ships.life : data.number("life");
    // With a defence of 20, an attack of 80 and a life of 400, one ship has the strength of the
    // root of 100 × 400, which is 200, and ten ships have 2000. Strength grows evenly with the
    // number of ships.
    return ships.count * std::sqrt((data.number("defence") + attack) * life);
}

} // namespace

// Fights with a single squadron, from each of its six places.
TEST(BattleTest, TheStrongerFleetWinsTheFirstChapter)
{
    constexpr int firstPoint = 1101, lastPoint = 1116, places = 6;
    constexpr struct {
        double strength;
        int victories; // the least number of victories in a hundred battles
    } cases[] = { { 1.25, 70 }, { 1.4, 95 } };
    for (int point = firstPoint; point <= lastPoint; ++point) {
        const BattleSide::Fleet enemies = BattleSide::troops(Catalog::shipped().find("checkPointFactory", point)->list("troopArray"));
        double theirs = 0;
        for (const ShipStack& ships : enemies)
            theirs += strengthOf(ships);
        // In this loop, victories is the number from the table and hides the function of that
        // name.
        for (auto [strength, victories] : cases) {
            // Turns a strength into a number of battleships, which works because strength is
            // proportional to their number. Enemies of 1000 and a ship of 30 would give 1.25 ×
            // 1000 / 30 = 41.7, so 42 ships.
            const int count = static_cast<int>(std::ceil(strength * theirs / strengthOf({ 0, battleship, 1 })));
            for (int place = 0; place < places; ++place) {
                int won = 0;
                for (unsigned seed = 0; seed < battles; ++seed)
                    won += Battle({ "Anna", 1, { { { place, battleship, count } } } }, { "Corsairs", 1, { enemies } }, seed).attackerWins();
                EXPECT_GE(won, victories) << count << " ships from place " << place << " at point " << point;
            }
        }
    }
}

TEST(BattleTest, FleetsThatNeedNotFightCountAsWholeInItsStars)
{
    const BattleSide::Fleet fleet { { 0, battleship, 20 } };
    const BattleSide corsairs { "Corsairs", 1, { { { 0, battleship, 17 } } } };
    int closeFights = 0;
    for (unsigned seed = 0; seed < battles; ++seed) {
        const int alone = Battle({ "Anna", 1, { fleet } }, corsairs, seed).stars();
        // Without a star there is nothing to compare, so the seed is left out.
        if (alone == 0)
            continue;
        closeFights += alone < 3;
        // With the same seed the first fleet fights as it did alone. The two behind it stay whole
        // and lift the result to three stars.
        EXPECT_EQ(Battle({ "Anna", 1, { fleet, fleet, fleet } }, corsairs, seed).stars(), 3);
    }
    // Had each battle brought three stars to the single fleet as well, the comparison above would
    // have shown nothing.
    EXPECT_GT(closeFights, 0);
}

TEST(BattleTest, ResearchAndSkillsMakeAFleetStronger)
{
    constexpr int tenLevels = 10;
    const PlayerState plain;
    const int usual = victories(plain);

    for (int technology : { 1100, 1101, 1108 }) { // technologies for the attack, defence and life of battleships
        PlayerState researcher;
        researcher.buildings[2] = { .sid = 8, .level = tenLevels, .researched = { { technology, tenLevels } } };
        EXPECT_GT(victories(researcher), usual) << technology;
    }
    PlayerState inventor;
    // Keyed by the ship, not by the number of a technology.
    inventor.labSkills[battleship] = tenLevels;
    EXPECT_GT(victories(inventor), usual);

    PlayerState commander;
    commander.skills[1001] = tenLevels;
    EXPECT_GT(victories(commander), usual);

    PlayerState other;
    other.skills[1002] = tenLevels; // a skill for submarines
    // Equal and not just close: a skill for other ships must not change a single battle.
    EXPECT_EQ(victories(other), usual);
}

TEST(BattleTest, AGuestFightsWithHisOwnSkillsAndNotWithTheHosts)
{
    constexpr int tenLevels = 10;
    const BattleSide::Fleet fleet = BattleSide::ships({ { battleship, 50, 0 }, { battleship, 50, 1 } });
    // Counts the battles in which the defence holds. The first fleet belongs to the guest, because
    // guests has one entry, and the second to the host. Both sides come from BattleSide::of
    // without ships, and the fleets are put in afterwards.
    auto held = [&](const PlayerState& guest, const PlayerState& host, const BattleSide::Fleet& hosts) {
        BattleSide defence = BattleSide::of(host, {});
        defence.fleets = { fleet, hosts };
        defence.guests = { BattleSide::of(guest, {}) };
        BattleSide::Fleet attackers = fleet;
        // When the host's fleet fights too, each stack of the attackers grows from 50 to 70 ships,
        // so that they have a chance against two fleets.
        for (ShipStack& ships : attackers)
            ships.count += hosts.empty() ? 0 : 20;
        int defended = 0;
        for (unsigned seed = 0; seed < battles; ++seed)
            defended += !Battle({ "Boris", 1, { attackers } }, defence, seed).attackerWins();
        return defended;
    };
    const PlayerState plain;
    const int alone = held(plain, plain, {}), together = held(plain, plain, fleet);
    for (int skill : { 1001, 1005 }) { // skills for attack and life
        PlayerState skilled;
        skilled.skills[skill] = tenLevels;
        EXPECT_GT(held(skilled, plain, {}), alone) << skill;
        // The host has no ships here, so his skills must leave the count exactly as it was.
        EXPECT_EQ(held(plain, skilled, {}), alone) << skill;
        EXPECT_GT(held(plain, skilled, fleet), together) << skill;
    }
}

TEST(BattleTest, ItNamesTheOfficersOfWhoseFleetFoughtLast)
{
    PlayerState host;
    host.part<OfficersState>().add(60001).location = 1;
    // Gives the number of the defender's officers in the report. The attacker's number comes first
    // and must be read before it.
    auto namedIn = [&](const BattleSide::Fleet& guests, const BattleSide::Fleet& hosts) {
        BattleSide defence = BattleSide::of(host, {});
        defence.fleets = { guests, hosts };
        defence.guests = { BattleSide::of(PlayerState(), {}) };
        client::IoBuffer buffer;
        Battle({ "Boris", 1, { BattleSide::ships({ { battleship, 50, 0 } }) } }, defence, 1).writeOfficers(buffer);
        EXPECT_EQ(buffer.readInt(), 0) << "the attacker's";
        return buffer.readInt();
    };
    const BattleSide::Fleet one = BattleSide::ships({ { battleship, 1, 0 } }), many = BattleSide::ships({ { battleship, 200, 0 } });
    // 200 ships of the guest stop the 50 attackers, so the host never fights and his officer isn't
    // named. A single ship of the guest is beaten, the host's fleet fights last, and his one
    // officer appears.
    EXPECT_EQ(namedIn(many, many), 0);
    EXPECT_EQ(namedIn(one, many), 1);
}

TEST(BattleTest, EachPointOfSteadinessSavesShips)
{
    constexpr int steadiness = 107;
    // A single point changes little, so it takes far more battles than elsewhere for it to show.
    constexpr unsigned tries = 1000;
    const BattleSide::Fleet fleet = BattleSide::ships({ { battleship, 50, 0 }, { battleship, 50, 1 } });
    auto lost = [&](int points) {
        BattleSide steady { "Anna", 1, { fleet } };
        // The key pairs a kind of ship, 1 for battleships, with the number of the bonus.
        steady.bonuses[{ 1, steadiness }] = points;
        int ships = 0;
        for (unsigned seed = 0; seed < tries; ++seed)
            ships += Battle({ "Boris", 1, { fleet } }, steady, seed).sunk(Battle::Defender);
        return ships;
    };
    const int usual = lost(0), little = lost(1), much = lost(20);
    EXPECT_LT(little, usual);
    EXPECT_LT(much, little);
}

// Fights with the largest fleet that the admiral can lead.
TEST(BattleTest, TheRiftAsksForMoreThanShips)
{
    constexpr int sixth = 3106, last = 3116;
    constexpr int learned = 20, tier = 3, taught = 160000;
    constexpr unsigned tries = 20;
    PlayerState admiral = PlayerState::veteran(client::currentTimeSeconds());
    // Fights with the admiral as he is at the time of the call, so the skills and pieces added
    // below count in the last line.
    auto victories = [&](int point) {
        // The table begins at 0 and levels at 1.
        int most = Catalog::shipped().rules("roleFactory").at("troops", admiral.level - 1);
        std::vector<FleetState> fleet;
        for (int slot = 0; slot < 6; ++slot)
            fleet.push_back({ slot < 5 ? 10039 : 10029, most, slot });
        EXPECT_TRUE(admiral.hasShips(fleet));
        const Template& data = *Catalog::shipped().find("checkPointFactory", point);
        EXPECT_GE(admiral.level, data.number("levelLimit"));
        int won = 0;
        for (unsigned seed = 0; seed < tries; ++seed)
            won += Battle(BattleSide::of(admiral, fleet), { "rift", 1, { BattleSide::troops(data.list("troopArray")) } }, seed)
                       .attackerWins();
        return won;
    };
    EXPECT_GT(victories(sixth), 15);
    EXPECT_LT(victories(last), 5);

    for (int skill = 1001; skill <= 1005; ++skill)
        admiral.skills[skill] = learned;
    std::vector<EquipmentState>& pieces = admiral.part<ArmouryState>().pieces;
    // Clears away what a veteran already has, so that only the pieces from the loop are worn.
    pieces.clear();
    for (int ship = 1; ship <= 4; ++ship)
        for (int slot = 1; slot <= 5; ++slot) {
            // For ship 2 and slot 3 this is 40000 + 200 + 30 + 3 = 40233. The new piece is added
            // at the end, which is why the next lines change the last one. The loops make 4 × 5 =
            // 20 pieces.
            addEquipment(admiral, 40000 + 100 * ship + 10 * slot + tier, 1);
            pieces.back().exp = taught;
            pieces.back().isWorn = true;
        }
    EXPECT_GT(victories(last), 10);
}

TEST(BattleTest, EachEnemyInTheRuinsHasAPlaceOfItsOwn)
{
    for (int seed : { 1, 492807910, 1654675737 }) // with the last two, the generator gives the same number again and again
        for (const RuinsEnemy::Group& group : RuinsEnemy::draw({ 0, battleship, 10, 100, 50, 5 }, 3, seed)) {
            std::set<int> places;
            for (const RuinsEnemy::Stack& stack : group)
                places.insert(stack.place);
            // A set drops repetitions: if two of six stacks shared a place, another place would be
            // missing.
            EXPECT_EQ(places, std::set({ 1, 2, 3, 4, 5, 6 })) << seed;
        }
}

TEST(BattleTest, AnOfficerHelpsTheShipsInHisPlaceAndAFriendAll)
{
    constexpr int attack = 100;
    const Template& ship = *Catalog::shipped().find("propFactory", battleship);
    PlayerState player = PlayerState::settled(client::currentTimeSeconds());
    // A settled player may have officers already; without them, alone is the value that no officer
    // has touched.
    player.part<OfficersState>() = {};
    // Slots count from 0 and officers' locations from 1, so location 1 helps slot 0.
    auto helpAt = [&](int slot) { return BattleSide::of(player, {}).bonusOf(ship, slot, attack); };
    const int alone = helpAt(0);
    const int victoriesAlone = victories(player);
    player.part<OfficersState>().add(60001, 1, 51).location = 1; // adds 6 % of attack, and 0.24 more with each level
    // Level 51 is 50 levels above the first: 6 + 50 × 0.24 = 18.
    EXPECT_EQ(helpAt(0), alone + 18);
    EXPECT_EQ(helpAt(1), alone);
    // His own place is slot 2, which isn't looked at here. The 6 more in slots 0 and 1 come from
    // the two being together.
    player.part<OfficersState>().add(60002).location = 3; // together, the two officers strengthen all fleets
    EXPECT_EQ(helpAt(0), alone + 18 + 6);
    EXPECT_EQ(helpAt(1), alone + 6);
    EXPECT_GT(victories(player), victoriesAlone);
    player.part<OfficersState>().hired.front().location = 0;
    // Location 0 takes the first officer off the fleets. His own 18 go, and so do the 6 that need
    // both officers.
    EXPECT_EQ(helpAt(0), alone);
}

TEST(BattleTest, WhatWakesUpInAnOfficerHelpsTheFleet)
{
    PlayerState player = PlayerState::settled(client::currentTimeSeconds());
    for (int kind : { 60001, 60002, 60003 }) { // one officer for each skill that helps in battles
        player.part<OfficersState>() = {};
        player.part<OfficersState>().add(kind).location = 1;
        const BattleSide asleep = BattleSide::of(player, {});
        // The same officer, awake, has a number higher by 100.
        player.part<OfficersState>().hired.front().sid = kind + 100;
        // Takes over only the three skills from the awake officer. Whatever else his new number
        // changes stays out of the comparison.
        BattleSide awake = asleep;
        for (auto skill : { BattleSide::Thunderclap, BattleSide::LastPlank, BattleSide::FairWind })
            awake.skills[skill] = BattleSide::of(player, {}).skills[skill];
        // Takes the side by value, because it puts its own fleets in.
        auto victories = [](BattleSide side) {
            const BattleSide::Fleet enemies = BattleSide::ships({ { battleship, 52, 0 }, { battleship, 52, 1 } });
            side.fleets = { BattleSide::ships({ { battleship, 50, 0 }, { battleship, 50, 1 } }) };
            int won = 0;
            for (unsigned seed = 0; seed < battles; ++seed)
                won += Battle(side, { "Boris", 1, { enemies } }, seed).attackerWins();
            return won;
        };
        EXPECT_GT(victories(awake), victories(asleep)) << kind;
    }
}

TEST(BattleTest, EnginesAndTheSkillsOfStealthShipsCount)
{
    constexpr int stealthShip = 10081, cruiser = 4, stealth = 16, silentOrders = 119;
    constexpr unsigned tries = 400;
    // Both sides have the same fleet, so only the bonuses of the first side can tip the result.
    auto victories = [](int ship, const std::map<std::pair<int, int>, int>& bonuses) {
        const BattleSide::Fleet fleet = BattleSide::ships({ { ship, 50, 0 }, { ship, 50, 1 } });
        int won = 0;
        for (unsigned seed = 0; seed < tries; ++seed) {
            BattleSide side { "Anna", 1, { fleet } };
            side.bonuses = bonuses;
            won += Battle(side, { "Boris", 1, { fleet } }, seed).attackerWins();
        }
        return won;
    };
    EXPECT_GT(victories(battleship, { { { 1, 114 }, 5 } }), victories(battleship, {}));
    // The same bonus for another kind of ship must leave the battleships' battles as they were.
    EXPECT_EQ(victories(battleship, { { { cruiser, 114 }, 5 } }), victories(battleship, {}));

    const int usual = victories(stealthShip, {});
    // Goes through 115 to 118. Each must help by itself, and silentOrders on top of it must help
    // further.
    for (int skill = 115; skill < silentOrders; ++skill) {
        const int skilled = victories(stealthShip, { { { stealth, skill }, 500 } });
        EXPECT_GT(skilled, usual) << skill;
        EXPECT_GT(victories(stealthShip, { { { stealth, skill }, 500 }, { { stealth, silentOrders }, 10'000 } }), skilled) << skill;
    }
}

TEST(BattleTest, OnlyServicesThatStrengthenFleetsAreShownAboveIt)
{
    constexpr int moreMetal = 601, strongerAttack = 606, sharperGuns = 207, fasterBuilding = 2021, end = 10;
    PlayerState player;
    player.services = { { moreMetal, end }, { strongerAttack, end }, { sharperGuns, end }, { fasterBuilding, end } };
    // Only the two that strengthen fleets remain, in rising order of their numbers, although the
    // player's list names 606 before 207.
    EXPECT_EQ(BattleSide::of(player, {}).services, (std::vector { sharperGuns, strongerAttack }));
}
