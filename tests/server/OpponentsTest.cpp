/*
 * Measures how strong the server's opponents are by fighting them repeatedly with fixed seeds and
 * averaging victories and lost ships. The fight functions work on battle sides directly, while the
 * arena, crown and ladder helpers send requests and read the answers or the realm's state. Tests
 * that need a certain situation write it straight into the realm, such as swapped arena places or
 * a prepared convoy, and then let the server carry on from there. The expected numbers are ranges,
 * since chance decides the single battle.
 */
#include "client/ClientHelpers.h"
#include "common/ServerPort.h"
#include "server/Area.h"
#include "server/arena/ArenaState.h"
#include "server/boss/SeaBosses.h"
#include "server/channel/ChannelPeriods.h"
#include "server/crossserver/CrownState.h"
#include "server/crossserver/LadderState.h"
#include "server/escort/Convoys.h"
#include "server/escort/EscortState.h"
#include "server/sea/Deployment.h"
#include "server/sea/Duel.h"
#include "server/sea/InventedCaptains.h"
#include "server/sea/Voyages.h"
#include "stage/Block.h"
#include "stage/ServedPlayer.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <numeric>

using namespace practice;

namespace practice {
// Without extern, a const object at namespace scope would be a new one, private to this file. The
// rematch test needs the server's own arena area to call its advance().
extern const Area arenaArea;
}

// Each player needs an opponent whom he beats with ease, and one who costs him a part of his ships.

namespace {

constexpr int battles = 9;
constexpr double aQuarter = 25;

// What fight() returns covers all its battles: victories is a sum from 0 to 9, lost is already an
// average.
struct Outcome {
    int victories = 0;
    double lost = 0; // how many percent of his ships the attacker has lost
};

// The attacker's side comes first. Seeds 0 to 8 are the same in each run, so a changed result
// points to changed rules or fleets and not to new luck. The own side needs at least one ship,
// because the losses are divided by the number of ships.
Outcome fight(const BattleSide& own, const BattleSide& other)
{
    int ships = 0;
    // The sum so far is the starting value for the next fleet, so the ships of all fleets count
    // together.
    for (const BattleSide::Fleet& fleet : own.fleets)
        ships = std::accumulate(fleet.begin(), fleet.end(), ships, [](int sum, const ShipStack& stack) { return sum + stack.count; });
    Outcome outcome;
    for (unsigned seed = 0; seed < battles; ++seed) {
        const Battle battle(own, other, seed);
        outcome.victories += battle.attackerWins();
        // The division by battles makes a running average: 20 of 200 ships sunk in each of the 9
        // battles add 10 / 9 percent each time, 10 percent in the end.
        outcome.lost += 100.0 * battle.sunk(Battle::Attacker) / ships / battles;
    }
    return outcome;
}

// The player attacks with the best fleet he can choose, and the stranger defends with his full
// fleet.
Outcome fight(const PlayerState& player, const PlayerState& stranger)
{
    return fight(duelist(player, bestFleet(player)), duelist(stranger, fullFleetOf(stranger)));
}

// The average outcome of fights against all players of these levels whom the server plays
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
    // At least one stranger must have such a level, or count is zero. Victories are divided as
    // integers and rounded down: 9, 9 and 8 give 26 / 3 = 8. A result of 9 therefore means that
    // not a single battle was lost.
    return { sum.victories / count, sum.lost / count };
}

struct ArenaView {
    int place = 0;
    std::vector<const PlayerState*> rivals; // the highest place first
};

// Reads the place, the number of rivals in one byte, and for each rival an int, his name and a
// byte. The int and the byte are not needed, but must be read to reach the next entry. The reply
// has to stand at the place already.
ArenaView readArena(ServedPlayer& anna, client::IoBuffer& reply)
{
    ArenaView view { .place = reply.readInt() };
    for (int count = reply.readUnsignedByte(); count > 0; --count) {
        reply.readInt();
        view.rivals.push_back(anna.realm().find(reply.readUtf()));
        reply.readByte();
    }
    return view;
}

// The request comes with its command and arguments; the fleet is added behind them as a count and
// then slot, sid and number of ships for each squadron. Block is taken by value, so the caller's
// request stays as it was.
client::IoBuffer askWithBestFleet(ServedPlayer& anna, Block request)
{
    const std::vector<FleetState> fleet = bestFleet(anna.state());
    request.b(static_cast<int>(fleet.size()));
    for (const FleetState& squadron : fleet)
        request.b(squadron.slot).s(squadron.sid, squadron.count);
    return anna.ask(ServerPort::arena, request.buffer);
}

ArenaView enterArena(ServedPlayer& anna)
{
    constexpr int save = 5;
    client::IoBuffer reply = askWithBestFleet(anna, Block().b(save));
    // The answer to saving begins with a boolean, which the answer to a look does not have. It
    // must be read before readArena() can start.
    EXPECT_TRUE(reply.readBoolean());
    return readArena(anna, reply);
}

// Gives Anna the rival's place, as a victory would, without the luck of a single fight.
ArenaView takePlaceOf(ServedPlayer& anna, const PlayerState& rival)
{
    constexpr int look = 1;
    std::vector<int>& places = anna.realm().part<ArenaRankingState>().places;
    // Swapping the two ids keeps each player in the ranking exactly once. Both must already be in
    // it, so enterArena() has to come first.
    std::iter_swap(std::ranges::find(places, anna.state().id), std::ranges::find(places, rival.id));
    client::IoBuffer reply = anna.ask(ServerPort::arena, Block().b(look).buffer);
    return readArena(anna, reply);
}

// Returns how many challenges it takes to win the crown. Where Anna never wins, the number is higher than a contest has
// time for.
int winCrown(ServedPlayer& anna)
{
    constexpr int challenge = 30, withoutAircraft = 0, leaders = 0, most = 18;
    // This is a reference, so king below shows whoever holds the crown after the latest challenge.
    const CrownState& crown = anna.realm().part<CrownState>();
    for (int challenges = 1; challenges <= most; ++challenges) {
        // The challenges follow each other at once here, so the waiting time is cleared before
        // each of them.
        anna.state().part<CrownFighterState>().waitsUntil = 0;
        // The king is looked up anew for each round, because the crown may have passed to somebody
        // else.
        askWithBestFleet(anna, Block().b(challenge).t(anna.realm().find(crown.king)->name).b(withoutAircraft, leaders));
        EXPECT_EQ(anna.refusal, "");
        if (crown.king == anna.state().id)
            return challenges;
    }
    return most + 1;
}

// A newcomer who enters the arena in his first hour
PlayerState guest(int now)
{
    constexpr int buildingLevel = 6;
    PlayerState state = PlayerState::newcomer(now);
    state.isCreated = true;
    state.level = 10;
    // Pairs of site and sid. The first one spells out std::pair, which gives the bare braces after
    // it their type.
    for (auto [site, sid] : { std::pair { 0, 7 }, { 1, 5 }, { 2, 8 }, { 3, 10 }, { 5, 9 }, { 10, 6 }, { 17, 1 }, { 18, 2 }, { 19, 3 } })
        state.buildings[site] = { sid, buildingLevel };
    state.ships = { { 10001, 50 }, { 10002, 100 }, { 10022, 50 } };
    // Comes last, so that strength() sees the level, buildings and ships set above.
    state.fightScore = state.strength();
    return state;
}

} // namespace

// Each player climbs from his first place to where he beats nobody above him any more, in great steps and in small
// ones.
TEST(OpponentsTest, WhereverOneStandsInTheArenaThereIsAnEasyRivalAndOneWhoCostsShips)
{
    for (auto begin : { PlayerState::captain, PlayerState::veteran, PlayerState::settled, guest })
        for (bool isBold : { true, false }) {
            ServedPlayer anna("anna", begin);
            // Each round moves Anna to a smaller place number, so the climb ends at the latest
            // when nobody stands above her.
            for (ArenaView view = enterArena(anna);;) {
                const auto& places = anna.realm().part<ArenaRankingState>().places;
                const PlayerState* next = nullptr;
                int easy = 0, costly = 0;
                for (const PlayerState* rival : view.rivals) {
                    const Outcome outcome = fight(anna.state(), *rival);
                    const bool isBeaten = outcome.victories == battles;
                    // The index in places starts at zero and view.place at one, hence the + 1.
                    const bool isAbove = std::ranges::find(places, rival->id) - places.begin() + 1 < view.place;
                    easy += isBeaten && outcome.lost < aQuarter;
                    // A victory is not asked for here: a rival who beats Anna and sinks a quarter
                    // of her ships counts as costly too.
                    costly += outcome.lost >= aQuarter;
                    // The rivals come with the highest place first. A bold player keeps the first
                    // one he can beat, a careful one goes on to the last. At place 40, with
                    // beatable rivals at 20, 30 and 36, the first goes to 20 and the second to 36.
                    if (isBeaten && isAbove && (!next || !isBold))
                        next = rival;
                }
                const auto highest = std::ranges::find(places, view.rivals.front()->id) - places.begin() + 1;
                // At place 40 the highest rival may stand at 20 but not at 19.
                EXPECT_GE(highest, view.place / 2) << "the top takes more than two fights";
                EXPECT_EQ(view.rivals.size(), 5u);
                EXPECT_GE(easy, 1) << "level " << anna.state().level << " at place " << view.place;
                EXPECT_GE(costly, 1) << "level " << anna.state().level << " at place " << view.place;
                // The way out stands behind the checks, so that the last place is checked as well.
                if (!next)
                    break;
                view = takePlaceOf(anna, *next);
            }
        }
}

TEST(OpponentsTest, AnAdmiralEntersAmongHisEqualsAndMeetsHisMatchesAtTheTop)
{
    ServedPlayer admiral("admiral", PlayerState::veteran);
    const int place = enterArena(admiral).place;
    const auto& places = admiral.realm().part<ArenaRankingState>().places;
    const auto stronger
        = std::ranges::count_if(places, [&](int id) { return admiral.realm().find(id)->fightScore > admiral.state().fightScore; });
    // With 30 stronger players his score alone would give him place 31; he enters ten places
    // lower, at 41.
    EXPECT_EQ(place, stronger + 11);

    const Outcome equals = fightLevels(admiral, 68, 72);
    EXPECT_EQ(equals.victories, battles);
    EXPECT_LT(equals.lost, 10);
    const Outcome matches = fightLevels(admiral, 77, 81);
    // The average is rounded down, so 8 allows a few lost battles among these levels.
    EXPECT_GE(matches.victories, battles - 1);
    EXPECT_GT(matches.lost, 30);
    EXPECT_LT(matches.lost, 65);
}

TEST(OpponentsTest, TheLastFortOfTheGreatChannelCostsAnAdmiralShips)
{
    ServedPlayer admiral("admiral", PlayerState::veteran);
    PlayerState rest = admiral.state();
    BattleSide own = BattleSide::of(rest, {});
    // The side keeps what of() gave it apart from the fleets, which are chosen one by one below.
    own.fleets.clear();
    for (int fleet = 0; fleet < 3; ++fleet) {
        const std::vector<FleetState> squadrons = bestFleet(rest);
        own.fleets.push_back(BattleSide::ships(squadrons));
        // The chosen ships leave the rest, so the next bestFleet() cannot pick them a second time.
        rest.takeShips(squadrons);
    }
    std::vector<double> losses;
    for (int point : pointsOfDegree(3)) {
        const Outcome outcome = fight(own, enemyAt(point));
        EXPECT_EQ(outcome.victories, battles);
        losses.push_back(outcome.lost);
    }
    // The losses stand in the order of pointsOfDegree(), so front() belongs to its first point and
    // back() to its last one.
    EXPECT_LT(losses.front(), 5);
    EXPECT_NEAR(losses.back(), 30, 8);
}

TEST(OpponentsTest, HalfOfTheConvoysBelongToEqualsAndWhoeverSavedNoFleetSendsTheBest)
{
    constexpr int showOthers = 2, sendState = 7, challenge = 5;
    ServedPlayer admiral("admiral", PlayerState::veteran);
    for (int look = 0; look < 10; ++look) {
        admiral.ask(ServerPort::escort, Block().b(showOthers).i(0).buffer);
        const std::vector<int>& seen = admiral.state().part<EscortState>().seen;
        const auto equals = std::ranges::count_if(admiral.realm().part<ConvoysState>().runs, [&](const ConvoyRunState& run) {
            // Only convoys that this look has shown count, and equals are at most five levels
            // away: for level 70 that is 65 to 75.
            return std::ranges::count(seen, run.id) > 0 && std::abs(run.level - admiral.state().level) <= 5;
        });
        EXPECT_EQ(seen.size(), 7u);
        EXPECT_GE(equals, 4);
        // The start values lie at the far ends of the percentages, so the first convoy replaces
        // them unless its losses lie there too.
        double least = 100, most = 0;
        for (const ConvoyRunState& run : admiral.realm().part<ConvoysState>().runs)
            if (std::ranges::count(seen, run.id) > 0) {
                const Outcome outcome = fight(admiral.state(), *admiral.realm().find(run.player));
                least = std::min(least, outcome.lost);
                most = std::max(most, outcome.lost);
            }
        EXPECT_LT(least, 10);
        EXPECT_GE(most, aQuarter) << "somebody who fights back";
    }
    // The opponents are read from the ladder's state in the next request, so this one has to fill
    // them first.
    admiral.ask(ServerPort::ladder, Block().b(sendState).buffer);
    // The body holds just the opponent's id and no fleet, and the admiral has not saved one
    // before.
    admiral.ask(ServerPort::ladder, Block().b(challenge).i(admiral.state().part<LadderState>().opponents.front().id).buffer);
    EXPECT_EQ(admiral.refusal, "");
}

TEST(OpponentsTest, NobodyRaidsAConvoyMoreOftenThanPlayersAreTold)
{
    ServedPlayer admiral("admiral", PlayerState::veteran);
    const int now = client::currentTimeSeconds();
    // Pairs of raids before and after: a fresh convoy gets its first raid, while one with three
    // already gets no fourth.
    for (auto [before, after] : { std::pair(0u, 1u), std::pair(3u, 3u) }) {
        ConvoyRunState convoy { .player = admiral.state().id, .fleets = { { 10001, 1, 0 } }, .endsAt = now + 3600, .raidedAt = now };
        convoy.losses.resize(before);
        admiral.realm().part<ConvoysState>().runs = { convoy };
        liveOnTheRoute(admiral.realm(), now);
        EXPECT_EQ(admiral.realm().part<ConvoysState>().of(convoy.player)->losses.size(), after);
    }
}

TEST(OpponentsTest, WhoeverIsStrongestWantsTheFirstPlaceBack)
{
    constexpr int highest = 80;
    ServedPlayer admiral("admiral", PlayerState::veteran);
    enterArena(admiral);
    RealmState& realm = admiral.realm();
    auto& ranking = realm.part<ArenaRankingState>();
    // A copy, because the loop below walks through it while it rewrites ranking.places.
    const std::vector<int> before = ranking.places;
    const int own = admiral.state().id;
    int rematches = 0, lost = 0;
    for (int rival : before)
        for (int fight = 0; realm.find(rival)->level >= highest && fight < battles; ++fight) {
            ranking.places = before;
            // The own id is taken out before it is put in front, so it does not stand there twice
            // and the others keep their order.
            std::erase(ranking.places, own);
            ranking.places.insert(ranking.places.begin(), own);
            // Each rematch falls due one second after the realm's clock, and the clock then moves
            // on to it. No two attempts share a second.
            const int at = realm.clock + 1;
            ranking.rematches = { { own, rival, at } };
            arenaArea.realm.advance(realm, at);
            realm.clock = at;
            ++rematches;
            lost += ranking.places.front() != own;
        }
    ASSERT_GT(rematches, 0);
    // The bound is rounded down: of 45 rematches, more than 33 must cost the admiral his place.
    EXPECT_GT(lost, rematches * 3 / 4);
}

TEST(OpponentsTest, TheCrownIsWonBitByBitAndNotKeptForLong)
{
    ServedPlayer anna("anna", [](int now) { return PlayerState::ofLevel(60, now); });
    const int challenges = winCrown(anna);
    // Between 4 and 14 challenges pass. A contest never won gives 19 and fails at the next line.
    EXPECT_GT(challenges, 3);
    EXPECT_LT(challenges, 15);

    ServedPlayer admiral("admiral", PlayerState::veteran);
    EXPECT_LE(winCrown(admiral), 3);
    Voyages(admiral.world, 0).settle(client::currentTimeSeconds() + 3600);
    // The check above fails unless the admiral has won the crown, so here he must have lost it
    // again within the hour.
    EXPECT_NE(admiral.realm().part<CrownState>().king, admiral.state().id);
}

TEST(OpponentsTest, ABossIsAsStrongAsItsLevelSaysAndSinksNothing)
{
    const struct {
        PlayerState (*begin)(int now);
        int boss;
        double sunk; // how many percent of the boss's ships the player sinks
    } cases[] { { guest, 801, 22 }, { PlayerState::captain, 802, 44 }, { PlayerState::veteran, 805, 30 } };
    for (const auto& [begin, sid, expected] : cases) {
        SCOPED_TRACE(sid);
        ServedPlayer anna("anna", begin);
        SeaBossState& boss = anna.realm().part<SeaBossesState>().all.front();
        boss.sid = sid;
        // Each entry of the boss's ships grows with its sid: 200 ships for 801, 400 for 802 and
        // 1000 for 805.
        std::ranges::fill(boss.ships, 200 * (sid - 800));
        const int all = std::accumulate(boss.ships.begin(), boss.ships.end(), 0);
        // Copies from before the departure. The comparison at the end shows that all ships have
        // come home and none is damaged.
        const std::map<int, int> ships = anna.state().ships, damaged = anna.state().damagedShips;
        const VoyageState voyage { .target = boss.cell, .islandSid = sid, .fleets = bestFleet(anna.state()) };
        // The ships must leave the player before the voyage carries them, or they would be counted
        // twice on their return.
        ASSERT_TRUE(anna.state().takeShips(voyage.fleets));
        const int now = client::currentTimeSeconds();
        Voyages(anna.world, 0).send(anna.state(), voyage, now);
        Voyages(anna.world, 0).settle(now + 3600);
        EXPECT_NEAR(100.0 * boss.sunk[anna.state().id] / all, expected, 14); // chance makes up to 9 of it
        EXPECT_EQ(anna.state().ships, ships);
        EXPECT_EQ(anna.state().damagedShips, damaged);
    }
}
