#pragma once

#include "server/Records.h"

#include <vector>

namespace practice {

// Resources among rewards, also those in crates, grow with the player's level as the output of his port does: what pleases a
// captain isn't a minute's work for an admiral. Up to level 25 they are as they are written.
std::vector<RewardState> grown(std::vector<RewardState> rewards, int level);
// How many times as much they are then
int growthAt(int level);
// The same for a won fight, which is to pay for a part of the next building: costs grow faster than the port.
std::vector<RewardState> grownSpoils(std::vector<RewardState> rewards, int level);

} // namespace practice
