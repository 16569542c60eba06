/*
 * Multiplies the resources among rewards by a whole number that rises with the player's level, and
 * leaves other rewards as they are.
 */
#include "server/player/Growth.h"

#include <algorithm>
#include <cmath>

namespace practice {

namespace {

bool isResource(const RewardState& reward)
{
    constexpr int firstCrate = 1101, lastCrate = 1503;
    return RewardType::isResource(reward.type) || (reward.type == RewardType::Item && reward.sid >= firstCrate && reward.sid <= lastCrate);
}

std::vector<RewardState> multiplied(std::vector<RewardState> rewards, int times)
{
    for (RewardState& reward : rewards)
        if (isResource(reward))
            reward.amount *= times;
    return rewards;
}

} // namespace

int growthAt(int level)
{
    constexpr double unchanged = 20;
    // Level 26 gives 1.3 ^ 1.5 = 1.48, rounded to 1, and level 27 gives 1.57, rounded to 2. The
    // max keeps low levels from getting 0.
    return std::max(static_cast<int>(std::lround(std::pow(level / unchanged, 1.5))), 1);
}

std::vector<RewardState> grown(std::vector<RewardState> rewards, int level) { return multiplied(std::move(rewards), growthAt(level)); }

std::vector<RewardState> grownSpoils(std::vector<RewardState> rewards, int level)
{
    constexpr double unchanged = 25;
    // At level 28 the cube rounds to 1 but growthAt gives 2, so the larger counts; at level 50 the
    // cube wins with 8 against 4.
    return multiplied(std::move(rewards), std::max(static_cast<int>(std::lround(std::pow(level / unchanged, 3))), growthAt(level)));
}

} // namespace practice
