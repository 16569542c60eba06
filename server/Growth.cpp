/*
 * Multiplies resources and certain crates in a reward list by a factor that rises with level, and
 * leaves other rewards alone.
 */
#include "server/Growth.h"

#include <algorithm>
#include <cmath>

namespace practice {

namespace {

bool isResource(const RewardState& reward)
{
    constexpr int resources = 5, item = 8, firstCrate = 1101, lastCrate = 1503;
    return reward.type <= resources || (reward.type == item && reward.sid >= firstCrate && reward.sid <= lastCrate);
}

} // namespace

int growthAt(int level)
{
    // Level 45 gives 2.25^1.5 = 3.375, so 3; level 5 would round to 0 and wipe rewards out.
    constexpr double unchanged = 20;
    return std::max(static_cast<int>(std::lround(std::pow(level / unchanged, 1.5))), 1);
}

std::vector<RewardState> grown(std::vector<RewardState> rewards, int level)
{
    const int times = growthAt(level);
    for (RewardState& reward : rewards)
        if (isResource(reward))
            reward.amount *= times;
    return rewards;
}

} // namespace practice
