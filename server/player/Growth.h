#pragma once

#include "server/Records.h"

#include <vector>

namespace practice {

// Raises the resources among rewards with the player's level, as the output of his port grows: what pleases a captain would be a minute's
// work for an admiral. Up to level 26 the rewards stay as they are written.
std::vector<RewardState> grown(std::vector<RewardState> rewards, int level);
// By how many times grown() multiplies resources at this level.
int growthAt(int level);
// Raises the rewards for a won fight. They should pay for a part of the next building, so they grow faster than with
// grown().
std::vector<RewardState> grownSpoils(std::vector<RewardState> rewards, int level);

} // namespace practice
