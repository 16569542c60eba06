#include "server/activities/SailingEra.h"

#include "server/PlayerJson.h"

#include <numeric>

namespace practice {

template <class Archive> void fields(SailingEraState& state, Archive field)
{
    field("round", state.round);
    field("point", state.point);
    field("step", state.step);
    field("countedFrom", state.countedFrom);
}

namespace {

using client::IoBuffer;

constexpr int type = 38;

template <Deed deed> int timesOf(const PlayerState& player) { return player.timesOf(deed); }

int specialBattles(const PlayerState& player)
{
    constexpr int rift = 21; // and the ruins behind it
    int battles = 0;
    for (auto chapter = player.beatenPoints.lower_bound(rift); chapter != player.beatenPoints.end(); ++chapter)
        battles += std::popcount(static_cast<unsigned>(chapter->second));
    for (const auto& [sid, convoy] : player.convoys)
        battles += convoy.fights;
    return battles;
}

int searches(const PlayerState& player)
{
    const OfficersState& officers = player.officers;
    return std::accumulate(
        officers.chips.begin(), officers.chips.end(), officers.lastId, [](int sum, const auto& chips) { return sum + chips.second; });
}

int achievementStages(const PlayerState& player)
{
    return std::accumulate(
        player.achievementStages.begin(), player.achievementStages.end(), 0, [](int sum, const auto& stage) { return sum + stage.second; });
}

// As the points of the data ask for it
const struct Point {
    int (*count)(const PlayerState& player);
    int want;
    const char* award;
} points[] {
    { timesOf<Deed::Ship>, 5, "7,10:8,2018,1" },
    { [](const PlayerState& player) { return static_cast<int>(player.friends.friends.size()); }, 1, "7,10:8,2051,1" },
    { timesOf<Deed::Victory>, 3, "7,15:8,2021,2" },
    { timesOf<Deed::Haul>, 1, "7,15:8,2018,2" },
    { specialBattles, 1, "7,20:8,4001,1" },
    { timesOf<Deed::Ship>, 10, "7,20:8,2021,3" },
    { timesOf<Deed::Haul>, 2, "7,25:8,2051,2" },
    { searches, 1, "7,25:8,2022,1" },
    { achievementStages, 1, "7,30:8,4002,1" },
    { [](const PlayerState& player) { return static_cast<int>(player.resources[PlayerState::GemsBought]); }, 100, "7,50:8,2022,3" },
};

const Point& pointOf(const SailingEraState& state) { return points[state.point - 1]; }

void begin(SailingEraState& state, const PlayerState& player, int point)
{
    state.point = point;
    state.step = SailingEraState::ToDo;
    state.countedFrom = pointOf(state).count(player);
}

void advance(PlayerState& player, int now)
{
    SailingEraState& state = player.sailingEra;
    const Round round = roundOf(*player.realm, type, now);
    if (std::exchange(state.round, round.number) != round.number)
        begin(state, player, 1);
    if (state.step != SailingEraState::ToDo || !round.isOn(now))
        return;
    const int times = pointOf(state).count(player) - state.countedFrom;
    if (times < 0) // a day has passed, from which some are counted
        state.countedFrom = 0;
    if (times < pointOf(state).want)
        return;
    state.step = SailingEraState::Done;
    state.isNew = true;
}

void write(const PlayerState& player, const Round& round, IoBuffer& buffer, int now)
{
    const SailingEraState& state = player.sailingEra;
    buffer.writeInt(round.endsAt - now);
    buffer.writeShort(state.point);
    buffer.writeByte(state.step);
    const std::vector<RewardState> awards = rewardsIn(pointOf(state).award);
    buffer.writeByte(static_cast<int>(2 * awards.size()));
    for (const RewardState& award : awards) {
        buffer.writeInt(award.sid);
        buffer.writeInt(static_cast<int>(award.amount));
    }
}

void claim(Visit& visit)
{
    PlayerState& player = visit.player();
    SailingEraState& state = player.sailingEra;
    if (!roundOf(*player.realm, type, player.clock).isOn(player.clock))
        throw Refusal("Promotions_End");
    if (visit.request.readShort() != state.point || state.step != SailingEraState::Done)
        throw Refusal("not_now");
    std::vector<RewardState> awards = rewardsIn(pointOf(state).award);
    const bool isLast = state.point == static_cast<int>(std::size(points));
    if (isLast) // its gems are doubled
        awards.front().amount *= 2;
    writeRewards(visit.reply, awards);
    for (const RewardState& award : awards)
        player.give(award);
    state.isNew = true;
    if (isLast)
        state.step = SailingEraState::Claimed;
    else
        begin(state, player, state.point + 1);
}

void tell(PlayerState& player, std::vector<Push>& pushes, int now)
{
    constexpr int activityPort = 2009, pushRoute = 71;
    if (std::exchange(player.sailingEra.isNew, false))
        pushes.push_back(
            pushOf(activityPort, pushRoute, [&](IoBuffer& push) { write(player, roundOf(*player.realm, type, now), push, now); }));
}

} // namespace

const Area sailingEraArea {
    .name = "sailing era",
    .commands = { { { 1020, 38 }, claim } },
    .player = { .kept = kept<&PlayerState::sailingEra>, .advance = advance },
    .tell = tell,
    .activities = { { type, write } },
};

} // namespace practice
