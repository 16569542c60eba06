// A hundred giant ships follow one another. The challenges of one round don't suffice to sink them all, so each player goes on
// in the next round where he was, until he has sunk the last one.

#include "server/activities/GiantShip.h"

#include "common/GiantShipRules.h"
#include "common/PromotionKind.h"
#include "server/LocalTime.h"
#include "server/RealmState.h"
#include "server/activities/TimedRanking.h"
#include "server/mail/RewardMail.h"
#include "server/player/Growth.h"
#include "server/player/PlayerJson.h"
#include "server/titles/TitlesState.h"

#include <algorithm>
#include <cmath>
#include <limits>

namespace practice {

// A member that isn't passed to the archive here takes no part in what the archive does, so a new
// member of the state needs its line, too.
template <class Archive> void fields(GiantShipState& state, Archive field)
{
    field("round", state.round);
    field("ship", state.ship);
    field("damage", state.damage);
    field("sunkAt", state.sunkAt);
    field("gold", state.gold);
    field("levels", state.levels);
    field("claimed", state.claimed);
    field("challenges", state.challenges);
    field("nextAt", state.nextAt);
    field("isFighting", state.isFighting);
    field("bought", state.bought);
    field("paid", state.paid);
}

namespace {

using client::IoBuffer;

constexpr int type = PromotionKind::ShipOfWar;
// Only beginChallenge is refused in these seconds. The other commands that touch the state ask
// stateOf with `isForClaims`, so that a challenge begun just before can still be ended.
constexpr int forClaims = 300; // seconds at the end of a round in which players can only claim rewards
constexpr int ships = 100;
constexpr std::size_t places = 50; // places of the ranking that are listed
constexpr int shipbreaker = 18, titleLasts = 7 * secondsADay; // title for sinking the last ship; titleLasts is in seconds

// `sunk` is also the key of a reward: claim looks it up and `claimed` stores it, so no two rows
// may share a number.
const struct Reward {
    int sunk;
    const char* content;
} rewards[] {
    { 1, "5,20000:7,5" },
    { 3, "8,2018,1:7,5" },
    { 5, "8,2021,2:5,40000" },
    { 10, "8,2051,1:7,10" },
    { 15, "8,2022,1:5,80000" },
    { 20, "8,2041,2:7,10" },
    { 30, "8,4001,1:8,2021,3" },
    { 40, "8,4001,2:7,15" },
    { 50, "8,2022,3:7,20" },
    { 60, "8,4002,1:5,200000" },
    { 70, "8,4002,2:7,20" },
    { 80, "8,2051,3:8,2022,3" },
    { 90, "8,4003,1:7,30" },
    { 100, "8,4003,2:8,2022,5:7,50" },
};

const Template& rules() { return Catalog::shipped().rules("BigShipWar"); }

// A ship without a template has a life of 0, and a report then needs no damage to have sunk it.
int lifeOf(int ship)
{
    const Template* data = Catalog::shipped().find("BigShipWar", ship);
    return data ? data->number("MaxHp") : 0;
}

// `ship` is one more than the number of sunk ships, so 101 means that all hundred are gone.
bool isDone(const GiantShipState& state) { return state.ship > ships; }

// valueOf and raise use the attribute as an index here and in `levels`, so the order must be that
// of the attribute's numbers.
constexpr const char* values[] { "ClickDamageAttributeDataArray", "ClickCriticalChanceAttributeDataArray",
    "ClickCriticalDamageAttributeDataArray", "ClickGoldAttributeDataArray" }; // lists of the values that an attribute has at each level

// Levels count from 1 and the lists from 0: level 1 reads element 0.
int valueOf(const GiantShipState& state, TapAttribute::Attribute attribute)
{
    return rules().at(values[attribute], state.levels[attribute] - 1);
}

// A veteran begins as if he had sunk most ships in earlier rounds.
void begin(PlayerState& player, int now)
{
    // Ship 96 means 95 sunk ships, so the rewards up to the one for 90 ships are open to a
    // veteran. His `round` stays -1, and advance fills up his challenges as soon as it sees a
    // round with another number.
    constexpr int sinceLast = 5000;
    if (player.past == Past::Veteran)
        player.part<GiantShipState>() = { .ship = 96, .sunkAt = now - sinceLast, .gold = 2'000'000, .levels = { 86, 26, 60, 70 } };
}

// Mails the rewards that the player hasn't claimed, before he begins with the first ship again.
void mailRewardsLeft(PlayerState& player, int now)
{
    // Nothing here checks how many ships were sunk, because advance calls this only for a player
    // who has sunk them all. The rewards grow with the level that he has now.
    std::vector<RewardState> won;
    for (const Reward& reward : rewards)
        if (!player.part<GiantShipState>().claimed.contains(reward.sunk))
            std::ranges::copy(grown(rewardsIn(reward.content), player.level), std::back_inserter(won));
    mailUnclaimed(player, "For the giant ships you sank", "You have sunk the last ship of war", won, now);
}

void advance(PlayerState& player, int now)
{
    // A new round fills up the challenges of each player, but only one who has sunk the last ship
    // starts over. For the others ship, damage, gold, levels and claimed rewards carry on.
    GiantShipState& state = player.part<GiantShipState>();
    const Round round = roundOf(*player.realm, type, now);
    if (state.round != round.number) {
        if (isDone(state)) {
            // The mail must come before the reset, which empties `claimed`. Things that are paid
            // for and not used up outlive the reset.
            mailRewardsLeft(player, now);
            state = { .paid = state.paid };
        }
        state.round = round.number;
        state.challenges = GiantShipState::mostChallenges;
        // A challenge left open by the old round can't be reported any more, but what was paid for
        // it stays in `paid`.
        state.isFighting = false;
    }
    // While no challenge is missing, the wait is pushed ahead on each call, so that no time is
    // saved up towards the next one.
    if (state.challenges >= GiantShipState::mostChallenges)
        state.nextAt = now + GiantShipRules::secondsForChallenge;
    // Makes up for all the time since the last call. With 3 challenges and `nextAt` two and a half
    // waits ago, the player gets three, has 6, and `nextAt` lies half a wait ahead.
    for (; state.nextAt <= now && state.challenges < GiantShipState::mostChallenges; state.nextAt += GiantShipRules::secondsForChallenge)
        ++state.challenges;
}

// With 1000 seconds left this writes 1000 and 700. The second number is negative during the last
// 300 seconds.
void write(const PlayerState&, const Round& round, IoBuffer& buffer, int now)
{
    buffer.writeInt(round.endsAt - now);
    buffer.writeInt(round.endsAt - forClaims - now);
}

// The player's state. Refuses him once the round is over, and in its last minutes unless `isForClaims`.
GiantShipState& stateOf(CommandRequest& request, bool isForClaims = false)
{
    PlayerState& player = request.player();
    const Round round = roundOf(*player.realm, type, player.clock);
    // In a round that ends at 10000, a call without `isForClaims` is refused from 9700 on.
    if (!round.isOn(player.clock) || (!isForClaims && player.clock >= round.endsAt - forClaims))
        throw Refusal("Promotions_End");
    return player.part<GiantShipState>();
}

// Some captains whom the server has invented are ranked, too, and sink a few more ships while the round is on.
TimedPlace placeOf(const PlayerState& player, const Round& round, int now)
{
    if (player.past != Past::Stranger)
        return { &player, player.part<GiantShipState>().ship - 1, player.part<GiantShipState>().sunkAt };
    // An invented captain takes part only if his id plus the round's number is divisible by 4, so
    // each round has other captains.
    if ((player.id + round.number) % 4)
        return { &player, 0, 0 };
    // Everything follows from id and round, so nothing has to be stored. For id 10 in round 2,
    // `before` is 492 % 85 = 67 and `pace` is 190 seconds a ship.
    const int before = (player.id * 37 + round.number * 61) % 85, pace = 180 + player.id % 300;
    // The same captain has sunk 1000 / 190 = 5 more after 1000 seconds, which makes 72. The clamp
    // stops him when the time for claims begins, as it stops the players.
    const int more = std::clamp(now - round.startsAt, 0, round.endsAt - forClaims - round.startsAt) / pace;
    // The time is that of his latest ship, here 950 seconds after the start, and not `now`, so it
    // stays put until he sinks another.
    return { &player, before + more, round.startsAt + more * pace };
}

std::vector<TimedPlace> ranking(const RealmState& realm, int now)
{
    // The round is worked out once and captured, not anew for each player.
    return timedRanking(realm, [now, round = roundOf(realm, type, now)](const PlayerState& player) { return placeOf(player, round, now); });
}

void writePlace(IoBuffer& buffer, int rank, const TimedPlace& place)
{
    buffer.writeByte(rank);
    buffer.writeUtf(place.player->name);
    buffer.writeInt(place.count);
    buffer.writeInt(place.at);
}

void tellRanking(CommandRequest& request)
{
    const PlayerState& player = request.player();
    const std::vector<TimedPlace> ranked = ranking(*player.realm, player.clock);
    const auto shown = static_cast<int>(std::min(ranked.size(), places));
    request.reply.writeByte(shown);
    for (int i = 0; i < shown; ++i)
        writePlace(request.reply, i + 1, ranked[static_cast<std::size_t>(i)]);
    // The player's own place follows the list even if he is in it, so that he also learns it when
    // he isn't among the first 50.
    writePlace(request.reply, rankIn(ranked, player), placeOf(player, roundOf(*player.realm, type, player.clock), player.clock));
}

void writeLevels(IoBuffer& buffer, const GiantShipState& state)
{
    for (int level : state.levels)
        buffer.writeInt(level);
}

// The rank is written only after a true, so the reader must look at the boolean first.
void writeEnd(IoBuffer& buffer, const PlayerState& player)
{
    buffer.writeBoolean(isDone(player.part<GiantShipState>()));
    if (isDone(player.part<GiantShipState>()))
        buffer.writeInt(rankIn(ranking(*player.realm, player.clock), player));
}

void look(CommandRequest& request)
{
    const GiantShipState& state = stateOf(request, true);
    request.reply.writeByte(state.challenges);
    request.reply.writeInt(state.nextAt - request.player().clock);
    request.reply.writeInt(GiantShipState::mostChallenges);
    for (int number : { state.ship, state.damage, state.gold, ships })
        request.reply.writeInt(number);
    writeLevels(request.reply, state);
    writeEnd(request.reply, request.player());
}

void readProps(IoBuffer& request, std::array<bool, GiantShipState::props>& props)
{
    for (bool& isBought : props)
        isBought = request.readBoolean();
}

void beginChallenge(CommandRequest& request)
{
    GiantShipState& state = stateOf(request);
    // The challenge is only checked here and is used up in endChallenge. One that breaks off can
    // thus be begun again.
    if (isDone(state) || state.challenges < 1)
        throw Refusal("not_now");
    std::array<bool, GiantShipState::props> props {};
    readProps(request.body, props);
    int price = 0;
    // Works on a copy, so that `paid` is unchanged if payGems throws.
    std::array<bool, GiantShipState::props> paid = state.paid;
    // Charges only for chosen things that aren't paid for yet. With the first one paid and the
    // first two chosen, only the second costs gems. A paid thing that isn't chosen stays paid.
    for (int prop = 0; prop < GiantShipState::props; ++prop)
        if (auto i = static_cast<std::size_t>(prop); props[i] && !std::exchange(paid[i], true))
            price += rules().at("PropBuffCostArray", prop);
    request.player().payGems(price);
    state.paid = paid;
    state.bought = props;
    state.isFighting = true;
    request.reply.writeInt(state.ship);
    request.reply.writeInt(state.damage);
    writeLevels(request.reply, state);
}

struct Report {
    std::int64_t total;
    int taps;
    int sunk;
    int damage; // damage to the giant ship that the player fights now

    // A report is refused if nobody can do so much damage in half a minute.
    bool isPossible(const GiantShipState& state) const
    {
        constexpr int mostTaps = 1200;
        // In percent. The bound treats every tap as a critical one, with the bought bonus if there
        // is one.
        const double critical
            = 100 + valueOf(state, GiantShipState::ClickCriticalDamage) + (state.bought[3] ? rules().at("PropBuffValueArray", 3) : 0);
        // With a click damage of 51 and 120 percent, a tap does at most 62, so ten taps may report
        // up to 620.
        const double hardest = std::ceil(valueOf(state, GiantShipState::ClickDamage) * critical / 100);
        if (taps < 0 || taps > mostTaps || sunk < 0 || state.ship + sunk > ships + 1 || damage < 0
            || static_cast<double>(total) > taps * hardest)
            return false;
        // The damage that the reported progress takes. From ship 5 with 300 damage to ship 7 with
        // 50, with lives of 1000 and 1200, it is 50 - 300 + 1000 + 1200 = 1950. The total may be
        // higher.
        std::int64_t needed = damage - state.damage;
        for (int ship = state.ship; ship < state.ship + sunk; ++ship)
            needed += lifeOf(ship);
        return needed <= total;
    }
};

void endChallenge(CommandRequest& request)
{
    PlayerState& player = request.player();
    GiantShipState& state = stateOf(request, true);
    // Clearing the flag while testing it means that each begun challenge can be ended only once.
    if (!std::exchange(state.isFighting, false))
        throw Refusal("not_now");
    --state.challenges;
    // Uses up what this challenge took along. `bought` itself must stay, since the checks below
    // still need it.
    for (std::size_t i = 0; i < state.bought.size(); ++i)
        state.paid[i] &= !state.bought[i];
    // The reads must keep this order, which is that of the message: total, bought things, taps,
    // double taps, sunk ships, damage.
    Report report { request.body.readLongLong() };
    std::array<bool, GiantShipState::props> props {};
    readProps(request.body, props);
    report.taps = request.body.readInt();
    request.body.readInt(); // how many taps were the second blows of bought double taps; the number of taps includes them
    report.sunk = request.body.readInt();
    report.damage = request.body.readInt();
    if (state.ship + report.sunk > ships)
        report.damage = 0; // the last ship has sunk, but the game still reports damage to it
    if (props != state.bought || !report.isPossible(state))
        throw Refusal("not_now");
    // The base gold is rounded down before the bonus: 7 gold with a value of 15 gives 7 * 115 /
    // 100 = 8. The sum has 64 bits, so that the clamp below sees it before it is cut to an int.
    const std::int64_t gold
        = state.gold + report.total / GiantShipRules::damageForGold * (100 + valueOf(state, GiantShipState::ClickGold)) / 100;
    state.gold = static_cast<int>(std::clamp<std::int64_t>(gold, 0, std::numeric_limits<int>::max()));
    state.ship += report.sunk;
    state.damage = report.damage;
    // A challenge that sinks nothing leaves the time alone, and with it the player's place in the
    // ranking.
    if (report.sunk)
        state.sunkAt = player.clock;
    // Reached once in a run through the ships, as beginChallenge refuses a player who is done.
    if (isDone(state))
        winTitle(player, shipbreaker, player.clock + titleLasts);
    request.reply.writeInt(state.gold);
    writeEnd(request.reply, player);
}

void raise(CommandRequest& request)
{
    GiantShipState& state = stateOf(request, true);
    const int attribute = request.body.readInt();
    if (attribute < 0 || attribute >= GiantShipState::attributes)
        throw Refusal("not_now");
    int& level = state.levels[static_cast<std::size_t>(attribute)];
    // The price is found by the level that the player has now: going from 1 to 2 costs element 1.
    const int cost = rules().at("AttributeLvUpCost", level);
    // The length of the list of values is the highest level, at which valueOf reads the last
    // element.
    if (level >= static_cast<int>(rules().list(values[attribute]).size()) || state.gold < cost)
        throw Refusal("not_now");
    state.gold -= cost;
    ++level;
    request.reply.writeInt(state.gold);
    writeLevels(request.reply, state);
}

void listRewards(CommandRequest& request)
{
    const GiantShipState& state = stateOf(request, true);
    request.reply.writeInt(std::size(rewards));
    for (const Reward& reward : rewards) {
        request.reply.writeInt(reward.sunk);
        request.reply.writeBoolean(state.claimed.contains(reward.sunk));
        writeRewards(request.reply, grown(rewardsIn(reward.content), request.player().level));
    }
}

void claim(CommandRequest& request)
{
    GiantShipState& state = stateOf(request, true);
    const int sunk = request.body.readInt();
    const auto* reward = std::ranges::find(rewards, sunk, &Reward::sunk);
    // With `ship` at 6, five are sunk: the reward for 5 passes and the one for 10 doesn't. The
    // insertion comes last, so that a claim refused for another reason isn't marked as taken.
    if (reward == std::end(rewards) || sunk >= state.ship || !state.claimed.insert(sunk).second)
        throw Refusal("not_now");
    request.reply.writeInt(sunk);
    request.award(grown(rewardsIn(reward->content), request.player().level));
}

} // namespace

// None of the commands calls advance itself. They work with the challenges and the round as its
// last call left them.
extern const Area giantShipArea {
    .name = "giant ship",
    .commands = {
        { { ServerPort::activity, ActivityRequest::GetGiantShip }, look },
        { { ServerPort::activity, ActivityRequest::BeginShipChallenge }, beginChallenge },
        { { ServerPort::activity, ActivityRequest::EndShipChallenge }, endChallenge },
        { { ServerPort::activity, ActivityRequest::RaiseGiantShip }, raise },
        { { ServerPort::activity, ActivityRequest::GetShipRewards }, listRewards },
        { { ServerPort::activity, ActivityRequest::ClaimShipReward }, claim },
        { { ServerPort::activity, ActivityRequest::GetShipRanking }, tellRanking },
    },
    .player = { .kept = kept<GiantShipState>, .begin = begin, .advance = advance },
    .activities = { { type, write } },
};

} // namespace practice
