#pragma once

#include <set>

namespace practice {

struct Area;
class PlayerState;
extern const Area headsArea;

// The heads and frames that a player has won. What his VIP level and his month card open isn't kept.
struct HeadsState {
    std::set<int> heads;
    std::set<int> frames;

    // What the game wasn't told yet
    std::set<int> newHeads;
    bool hasNewFrames = false;
};

} // namespace practice
