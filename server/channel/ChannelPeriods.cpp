/*
 * Runs a contest in periods of an hour: it keeps the clock, ranks the players, sets their rewards
 * and holds the best fight at a point. advanceChannel() drives it; at the end of a period settle()
 * writes rank and award into the players' own states, and after a short rest beginPeriod()
 * replaces the realm's state. Rankings aren't stored but worked out on each call, from the points
 * of real players and from seeded dice for invented ones, so that repeated calls agree. Records
 * are stored, and recordsOf() fills gaps among them with made-up fights, which it keeps like real
 * ones.
 */
#include "server/channel/ChannelPeriods.h"

#include "common/FightKind.h"
#include "common/ItemSid.h"
#include "server/channel/ChannelState.h"
#include "server/mail/RewardMail.h"
#include "server/sea/InventedCaptains.h"

#include <algorithm>
#include <random>

namespace practice {

namespace {

// Times are in seconds: an hour of play, then three minutes of rest.
constexpr int periodLength = 3600;
constexpr int restLength = 180;

const Catalog& data() { return Catalog::shipped(); }
std::vector<int> degrees() { return data().rules("roleFactory").list("great_channel_point_degree"); }

// Stars count first, then the score. The ids are negated so that the lower id wins a tie; without
// this, equal players could change places between two calls.
bool isHigher(const ChannelResult& a, const ChannelResult& b)
{
    return std::tuple(a.stars, a.score, -a.player->id) > std::tuple(b.stars, b.score, -b.player->id);
}

// The degree of an invented player: the highest one that his level allows, or sometimes the one below.
int degreeOf(const PlayerState& invented)
{
    std::vector<int> all = degrees();
    std::vector<int> levels = data().rules("roleFactory").list("great_channel_point_limit_lvel");
    // The number of limits met serves as a place in the list of degrees, so the limits must rise
    // with the degrees. With limits 10, 20 and 30, level 25 gives 2 and thus the second degree, or
    // the first if the id is a multiple of 3.
    auto open = std::ranges::count_if(levels, [&](int level) { return invented.level >= level; });
    if (open > 1 && invented.id % 3 == 0)
        --open;
    return open == 0 ? 0 : all[static_cast<std::size_t>(open - 1)];
}

// What an invented player has reached in the great channel by now. He conquers a point every few minutes.
ChannelResult resultOf(const PlayerState& invented, const ChannelPeriodState& channel, int degree, int now)
{
    ChannelResult result { &invented };
    // The seed depends on the player and the period alone. Each call therefore repeats the same
    // course, and a new period brings another.
    std::minstd_rand dice(static_cast<unsigned>(invented.id + 977 * channel.number));
    // Seeds that lie close together give first numbers that lie close together with this kind of
    // generator, so the first few are thrown away.
    dice.discard(3);
    auto draw = [&dice](int limit) { return static_cast<int>(dice() % static_cast<unsigned>(limit)); };
    int at = channel.endsAt - periodLength + draw(periodLength / 3);
    for (int point : pointsOfDegree(degree)) {
        // The time only decides where the course stops, not what is drawn, so a later call adds
        // points to the earlier result and never changes it. The first win comes 0 to 1199 seconds
        // after the start, and each further one 300 to 1499 seconds after the last.
        if (at > std::min(now, channel.endsAt))
            break;
        int stars = 1 + draw(3);
        result.farthest = point;
        result.stars += stars;
        result.score += stars * 1000 + draw(1000);
        at += periodLength / 12 + draw(periodLength / 3);
    }
    return result;
}

ChannelResult resultOf(const PlayerState& player)
{
    ChannelResult result { &player };
    // A win gives a point its stars, so points without stars are open or closed but not conquered.
    for (const ChannelPointState& point : player.part<ChannelState>().points)
        if (point.stars > 0) {
            result.farthest = point.sid;
            result.stars += point.stars;
            result.score += point.score;
        }
    return result;
}

// Makes up an invented player's fight at a point. His fleet grows until it wins.
void inventRecord(ChannelPeriodState& channel, const ChannelResult& result, int point)
{
    constexpr int mostTries = 12;
    std::vector<FleetState> fleet = fullFleetOf(*result.player);
    for (int tries = 0; tries < mostTries && !fleet.empty(); ++tries) {
        BattleSide own = BattleSide::of(*result.player, fleet);
        // The same fleet fights three times over, so fullFleetOf() has to yield something that
        // becomes at least one fleet.
        own.fleets.resize(3, own.fleets.front());
        BattleSide enemy = enemyAt(point);
        Battle battle(own, enemy, static_cast<unsigned>(channel.number + point));
        if (battle.attackerWins()) {
            client::IoBuffer replay;
            writeChannelBattle(replay, battle, own.fleets.size(), enemy.fleets.size());
            keepRecord(channel,
                { point, result.player->name, result.player->level, battle.stars(), scoreOf(battle, point), digitsOf(replay.unread()) });
            return;
        }
        // The 1 lets even the smallest stack grow: 1, 2, 4, 7. If all tries fail, no record is
        // kept and the point stays without one.
        for (FleetState& stack : fleet)
            stack.count = stack.count * 3 / 2 + 1;
    }
}

void settle(RealmState& realm)
{
    ChannelPeriodState& channel = realm.part<ChannelPeriodState>();
    channel.isSettled = true;
    for (int degree : degrees()) {
        int rank = 0;
        // The ranking is taken at the end of the period and not at the present time, so a late
        // call gives invented players no further points.
        for (const ChannelResult& result : channelRanking(realm, degree, channel.endsAt)) {
            // Invented players are counted before they are skipped, so a real player's rank is the
            // one that the ranking has shown him.
            ++rank;
            if (result.player->part<ChannelState>().period != channel.number || result.player->part<ChannelState>().degree != degree)
                continue;
            // the player may still have an unclaimed reward for the period before
            mailRankAward(realm.changeable(*result.player), channel.endsAt);
            // The mail above still needed the old degree and rank, so they may be overwritten only
            // now. lastPeriod tells advance() how long the award may wait.
            ChannelState& winner = realm.changeable(*result.player).part<ChannelState>();
            winner.lastPeriod = channel.number;
            winner.lastDegree = degree;
            winner.lastRank = rank;
            winner.isAwardWaiting = true;
        }
    }
}

void beginPeriod(ChannelPeriodState& channel, int begunAt)
{
    // The members not named here fall back to their defaults, which clears isSettled and the
    // records. A period begun at 10000 ends at 13600, and the next may begin at 13780.
    channel = { .number = channel.number + 1, .endsAt = begunAt + periodLength, .nextAt = begunAt + periodLength + restLength };
}

} // namespace

// The sids of the points that belong to a degree of the great channel. Each degree has the same number of points.
std::vector<int> pointsOfDegree(int degree)
{
    std::vector<int> points;
    for (const auto& [sid, point] : data().all("checkPointFactory"))
        if (point.kind == "greatPoint")
            points.push_back(sid);
    std::vector<int> all = degrees();
    auto place = std::ranges::find(all, degree) - all.begin();
    // The points are cut into equal slices in the order of the degrees: with 40 points and 4
    // degrees, the third degree gets indices 20 to 29. A degree that isn't in the list has no
    // points.
    auto each = static_cast<std::ptrdiff_t>(points.size() / std::max<std::size_t>(all.size(), 1));
    if (place == std::ssize(all))
        return {};
    return { points.begin() + place * each, points.begin() + (place + 1) * each };
}

BattleSide enemyAt(int point)
{
    // The sid must belong to a point in the catalog. Empty troop lists are left out, so the enemy
    // can have fewer than three fleets.
    const Template& gate = *data().find("checkPointFactory", point);
    BattleSide enemy { gate.text("name"), gate.number("levelLimit"), {}, {} };
    for (const char* troops : { "troopArray1", "troopArray2", "troopArray3" })
        if (BattleSide::Fleet fleet = BattleSide::troops(gate.list(troops)); !fleet.empty())
            enemy.fleets.push_back(fleet);
    return enemy;
}

int scoreOf(const Battle& battle, int point)
{
    constexpr int eachStar = 1000;
    if (!battle.attackerWins())
        return 0;
    // Three stars in chapter 4 after 50 rounds give 3000 + 400 + 150 = 3550. The bonus for speed
    // ends at 200 rounds and is worth less than a star, so at the same point more stars always
    // win.
    return battle.stars() * eachStar + 100 * data().find("checkPointFactory", point)->number("chapter")
        + std::max(0, 200 - battle.rounds());
}

std::vector<ChannelResult> channelRanking(const RealmState& realm, int degree, int now)
{
    const ChannelPeriodState& period = realm.part<ChannelPeriodState>();
    std::vector<ChannelResult> all;
    for (const PlayerState* player : realm.everybody()) {
        const ChannelState& state = player->part<ChannelState>();
        // A player whose state is still that of an older period doesn't take part, even if
        // advance() hasn't reached him yet.
        const bool takesPart = state.period == period.number && state.degree != 0;
        // Whoever takes part is ranked in the degree that he chose. Of the others, only strangers
        // are ranked, with a made-up result in the degree that suits their level.
        if (takesPart ? state.degree != degree : player->past != Past::Stranger || degreeOf(*player) != degree)
            continue;
        ChannelResult result = takesPart ? resultOf(*player) : resultOf(*player, period, degree, now);
        if (result.stars > 0)
            all.push_back(result);
    }
    std::ranges::sort(all, isHigher);
    return all;
}

std::vector<RewardState> channelRewards(int degree, int rank)
{
    constexpr struct {
        int last;
        int gold, gems, merits; // rewards in the first degree; higher degrees multiply them
    } steps[] = { { 1, 150000, 60, 6 }, { 3, 120000, 45, 5 }, { 10, 90000, 30, 4 }, { 30, 60000, 20, 3 }, { 100, 40000, 10, 2 } };
    // The steps must stay sorted by rank, since the first that fits is taken. Rank 7 falls into
    // the step up to 10, which in degree 2 gives 180000, 60 and 8. Ranks after 100 get the
    // smallest rewards.
    const auto* step = std::ranges::find_if(steps, [rank](const auto& one) { return rank <= one.last; });
    auto usual = step == std::end(steps) ? std::tuple(20000, 5, 1) : std::tuple(step->gold, step->gems, step->merits);
    return { { RewardType::Money, std::get<0>(usual) * degree, 0 }, { RewardType::Gems, std::get<1>(usual) * degree, 0 },
        { RewardType::Item, std::get<2>(usual) * degree, ItemSid::starStone } };
}

void mailRankAward(PlayerState& player, int at)
{
    ChannelState& channel = player.part<ChannelState>();
    // The flag is cleared as it is read, so settle() and advance() can both call this without the
    // award being sent twice.
    if (std::exchange(channel.isAwardWaiting, false))
        mailRewards(player, "Your rank in the great channel",
            "You reached rank " + std::to_string(channel.lastRank) + ". You didn't come for your award, so it comes to you.",
            channelRewards(channel.lastDegree, channel.lastRank), at);
}

bool keepRecord(ChannelPeriodState& channel, const ChannelRecordState& record)
{
    auto known = std::ranges::find(channel.records, record.point, &ChannelRecordState::point);
    if (known == channel.records.end()) {
        channel.records.push_back(record);
        return true;
    }
    // Stars are compared before the score, and an equal fight doesn't replace the older one.
    bool isBetter = std::pair(record.stars, record.score) > std::pair(known->stars, known->score);
    if (isBetter)
        *known = record;
    return isBetter;
}

std::vector<const ChannelRecordState*> recordsOf(RealmState& realm, int degree, int now)
{
    std::vector<int> points = pointsOfDegree(degree);
    std::vector<ChannelRecordState>& known = realm.part<ChannelPeriodState>().records;
    auto isKnown = [&](int point) { return std::ranges::count(known, point, &ChannelRecordState::point) > 0; };
    if (!std::ranges::all_of(points, isKnown)) {
        std::vector<ChannelResult> ranking = channelRanking(realm, degree, now);
        for (int point : points) {
            // The ranking is sorted, so this is the best invented player who has come as far as
            // the point. Comparing sids works only if they rise along a degree's points.
            auto first = std::ranges::find_if(ranking, [point](const ChannelResult& result) {
                return result.farthest >= point && result.player->past == Past::Stranger && result.player->part<ChannelState>().degree == 0;
            });
            if (!isKnown(point) && first != ranking.end())
                inventRecord(realm.part<ChannelPeriodState>(), *first, point);
        }
    }
    // The pointers are collected after all fights have been made up, since adding a record can
    // move the others in memory. For the same reason they are valid only until the next record is
    // kept.
    std::vector<const ChannelRecordState*> records;
    for (int point : points)
        if (auto found = std::ranges::find(known, point, &ChannelRecordState::point); found != known.end())
            records.push_back(&*found);
    return records;
}

void writeChannelBattle(client::IoBuffer& buffer, const Battle& battle, std::size_t ownFleets, std::size_t otherFleets)
{
    battle.write(buffer, BattleKind::GreatChannel);
    buffer.writeByte(static_cast<int>(ownFleets));
    buffer.writeByte(static_cast<int>(otherFleets));
}

// Begins the first period some minutes in the past, so that invented players have conquered points already.
void beginChannel(RealmState& realm, int now) { beginPeriod(realm.part<ChannelPeriodState>(), now - periodLength / 4); }

void advanceChannel(RealmState& realm, int now)
{
    ChannelPeriodState& state = realm.part<ChannelPeriodState>();
    // The old period has to be settled before beginPeriod() overwrites its number, end and
    // records. After a long pause, both steps run in one call, and the new period starts now, so
    // the periods in between are skipped.
    if (!state.isSettled && now >= state.endsAt)
        settle(realm);
    if (now >= state.nextAt)
        beginPeriod(state, now);
}

int nextInChannel(const RealmState& realm)
{
    const ChannelPeriodState& state = realm.part<ChannelPeriodState>();
    // These are the two moments at which advanceChannel() has something to do: the end until the
    // period is settled, and then the start of the next one.
    return state.isSettled ? state.nextAt : state.endsAt;
}

} // namespace practice
