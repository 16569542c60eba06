#pragma once

#include <set>

namespace practice {

class PlayerState;

// The portraits and frames that a player has won. Portraits and frames for his VIP level or his month card aren't kept
// here.
struct HeadsState {
    using Owner = PlayerState;
    std::set<int> heads;
    std::set<int> frames;

    // Portraits that the player has won and the game hasn't been told of yet
    std::set<int> newHeads;
    bool hasNewFrames = false;
};

} // namespace practice
