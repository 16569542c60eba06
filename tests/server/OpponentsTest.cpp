#include "server/channel/ChannelPeriods.h"
#include "server/crossserver/Captains.h"
#include "server/sea/Deployment.h"
#include "server/sea/Duel.h"
#include "stage/Block.h"
#include "stage/ServedPlayer.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <numeric>

using namespace practice;

// Whoever plays needs somebody whom he beats with ease, and somebody who costs him a part of his ships.

namespace {

constexpr int battles = 9;

struct Outcome {
    int victories = 0;
    double lost = 0; // of the attacker's ships, in percent
};

Outcome fight(const BattleSide& own, const BattleSide& other)
{
    int ships = 0;
    for (const BattleSide::Fleet& fleet : own.fleets)
        ships = std::accumulate(fleet.begin(), fleet.end(), ships, [](int sum, const ShipStack& stack) { return sum + stack.count; });
    Outcome outcome;
    for (unsigned seed = 0; seed < battles; ++seed) {
        const Battle battle(own, other, seed);
        outcome.victories += battle.attackerWins();
        outcome.lost += 100.0 * battle.sunk(Battle::Attacker) / ships / battles;
    }
    return outcome;
}

Outcome fight(const PlayerState& player, const PlayerState& stranger)
{
    return fight(duelist(player, bestFleet(player)), duelist(stranger, fullFleetOf(stranger)));
}

// Against all strangers of these levels
Outcome fightLevels(ServedPlayer& anna, int lowest, int highest)
{
    int count = 0;
    Outcome sum;
    for (const PlayerState* other : anna.realm().everybody())
        if (other->past == Past::Stranger && other->level >= lowest && other->level <= highest) {
            const Outcome outcome = fight(anna.state(), *other);
            sum.victories += outcome.victories;
            sum.lost += outcome.lost;
            ++count;
        }
    return { sum.victories / count, sum.lost / count };
}

// Enters the arena, and tells the place there and the rivals.
std::pair<int, std::vector<const PlayerState*>> enterArena(ServedPlayer& anna)
{
    constexpr int arena = 1018, save = 5;
    const std::vector<FleetState> fleet = bestFleet(anna.state());
    Block request;
    request.b(save, static_cast<int>(fleet.size()));
    for (const FleetState& squadron : fleet)
        request.b(squadron.slot).s(squadron.sid, squadron.count);
    client::IoBuffer reply = anna.ask(arena, request.buffer);
    EXPECT_TRUE(reply.readBoolean());
    const int place = reply.readInt();
    std::vector<const PlayerState*> rivals;
    for (int count = reply.readUnsignedByte(); count > 0; --count) {
        reply.readInt();
        rivals.push_back(anna.realm().find(reply.readUtf()));
        reply.readByte();
    }
    return { place, rivals };
}

} // namespace

TEST(OpponentsTest, ACaptainBeatsSomeRivalsOfTheArenaAndPaysForIt)
{
    ServedPlayer captain("captain", PlayerState::captain);
    const auto [place, rivals] = enterArena(captain);
    EXPECT_EQ(rivals.size(), 5u);
    int beaten = 0;
    for (const PlayerState* rival : rivals) {
        const Outcome outcome = fight(captain.state(), *rival);
        beaten += outcome.victories > battles / 2;
        EXPECT_GT(outcome.lost, 25) << rival->level;
    }
    EXPECT_GE(beaten, 2);
    EXPECT_LE(beaten, 4);
}

TEST(OpponentsTest, AnAdmiralEntersAmongHisEqualsAndMeetsHisMatchesAtTheTop)
{
    ServedPlayer admiral("admiral", PlayerState::veteran);
    const auto [place, rivals] = enterArena(admiral);
    const auto& places = admiral.realm().arena.places;
    const auto stronger
        = std::ranges::count_if(places, [&](int id) { return admiral.realm().find(id)->fightScore > admiral.state().fightScore; });
    EXPECT_EQ(place, stronger + 11);

    const Outcome equals = fightLevels(admiral, 68, 72);
    EXPECT_EQ(equals.victories, battles);
    EXPECT_LT(equals.lost, 10);
    const Outcome matches = fightLevels(admiral, 77, 81);
    EXPECT_GE(matches.victories, battles - 1);
    EXPECT_GT(matches.lost, 30);
    EXPECT_LT(matches.lost, 65);
}

TEST(OpponentsTest, TheLastFortOfTheGreatChannelCostsAnAdmiralShips)
{
    ServedPlayer admiral("admiral", PlayerState::veteran);
    PlayerState rest = admiral.state();
    BattleSide own = BattleSide::of(rest, {});
    own.fleets.clear();
    for (int fleet = 0; fleet < 3; ++fleet) {
        const std::vector<FleetState> squadrons = bestFleet(rest);
        own.fleets.push_back(BattleSide::ships(squadrons));
        rest.takeShips(squadrons);
    }
    std::vector<double> losses;
    for (int point : pointsOfDegree(3)) {
        const Outcome outcome = fight(own, enemyAt(point));
        EXPECT_EQ(outcome.victories, battles);
        losses.push_back(outcome.lost);
    }
    EXPECT_LT(losses.front(), 5);
    EXPECT_NEAR(losses.back(), 30, 8);
}

TEST(OpponentsTest, HalfOfTheConvoysBelongToEqualsAndWhoeverSavedNoFleetSendsTheBest)
{
    constexpr int convoys = 1038, showOthers = 2, ladder = 1037, sendState = 7, challenge = 5;
    ServedPlayer admiral("admiral", PlayerState::veteran);
    for (int look = 0; look < 10; ++look) {
        admiral.ask(convoys, Block().b(showOthers).i(0).buffer);
        const std::vector<int>& seen = admiral.state().escort.seen;
        const auto equals = std::ranges::count_if(admiral.realm().convoys.runs, [&](const ConvoyRunState& run) {
            return std::ranges::count(seen, run.id) > 0 && std::abs(run.level - admiral.state().level) <= 5;
        });
        EXPECT_EQ(seen.size(), 7u);
        EXPECT_GE(equals, 4);
        EXPECT_TRUE(std::ranges::any_of(admiral.realm().convoys.runs, [&](const ConvoyRunState& run) {
            return std::ranges::count(seen, run.id) > 0 && admiral.realm().find(run.player)->fightScore > admiral.state().fightScore;
        })) << "somebody who fights back";
    }
    admiral.ask(ladder, Block().b(sendState).buffer);
    admiral.ask(ladder, Block().b(challenge).i(admiral.state().ladder.opponents.front().id).buffer);
    EXPECT_EQ(admiral.refusal, "");
}
