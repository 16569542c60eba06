/*
 * Leads a player through a chain of tasks, one point at a time. `beginChain` enters a round at the
 * first point, `advanceChain` marks the present point as done when its count has risen far enough,
 * and `passPoint` moves on once the caller has given the reward. Counts cover all that the player
 * has ever done, so the state remembers where the count stood when the point began. The same list
 * of points must be passed to all three.
 */
#include "server/activities/Chain.h"

#include "common/CampaignRules.h"
#include "server/PlayerState.h"
#include "server/campaign/CampaignState.h"
#include "server/tasks/Deeds.h"
#include "server/tasks/TasksState.h"

#include <algorithm>
#include <bit>
#include <numeric>
#include <utility>

namespace practice {

namespace {

// Points are numbered from 1, the span from 0. The list must reach at least as far as the point in
// the state.
const ChainPoint& pointOf(const ChainState& state, ChainPoints points) { return points[static_cast<std::size_t>(state.point) - 1]; }

void begin(ChainState& state, const PlayerState& player, ChainPoints points, int point)
{
    state.point = point;
    state.step = ChainState::ToDo;
    // `point` must be set by now, since `pointOf` picks the counter by it.
    state.countedFrom = pointOf(state, points).count(player);
}

} // namespace

bool beginChain(ChainState& state, const PlayerState& player, ChainPoints points, int round)
{
    // The new round is stored in the same step, so a second call with it changes nothing and keeps
    // the player's progress.
    if (std::exchange(state.round, round) == round)
        return false;
    begin(state, player, points, 1);
    return true;
}

void advanceChain(ChainState& state, const PlayerState& player, ChainPoints points)
{
    // A point that is done stays so, even if its count falls afterwards.
    if (state.step != ChainState::ToDo)
        return;
    const ChainPoint& point = pointOf(state, points);
    const int count = point.count(player);
    state.countedFrom = std::min(state.countedFrom, count); // a count can fall, for instance when a new day begins or a friend is gone
    // With `want` 3 and a start at 10, a fall of the count to 2 lowers the start to 2, and the
    // point is done at 5 instead of 13.
    if (count - state.countedFrom < point.want)
        return;
    state.step = ChainState::Done;
    state.isNew = true;
}

void passPoint(ChainState& state, const PlayerState& player, ChainPoints points)
{
    // The step isn't checked here, so the caller must make sure that the point is done.
    state.isNew = true;
    // After the last point, `point` stays where it is, so that `pointOf` still finds an entry.
    if (state.point == static_cast<int>(points.size()))
        state.step = ChainState::Claimed;
    else
        begin(state, player, points, state.point + 1);
}

int specialBattles(const PlayerState& player)
{
    const CampaignState& campaign = player.part<CampaignState>();
    // Each chapter's value has one bit for each beaten point: 0b1011 adds 3.
    int battles = 0;
    // The ruins' chapters follow those of the rift.
    for (auto chapter = campaign.beatenPoints.lower_bound(CampaignRules::rift); chapter != campaign.beatenPoints.end(); ++chapter)
        battles += std::popcount(static_cast<unsigned>(chapter->second));
    for (const auto& [sid, convoy] : campaign.armsConvoys)
        battles += convoy.fights;
    // Arena fights count, too, since players reach the arena long before the rift and the convoys.
    return battles + timesOf(player, Deed::ArenaFight);
}

int achievementStages(const PlayerState& player)
{
    const std::map<int, int>& stages = player.part<TasksState>().achievementStages;
    return std::accumulate(stages.begin(), stages.end(), 0, [](int sum, const auto& stage) { return sum + stage.second; });
}

} // namespace practice
