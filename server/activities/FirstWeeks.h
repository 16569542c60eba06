#pragma once

#include <set>

namespace practice {

class PlayerState;

// In their first two weeks, captains get rewards for some levels of their command centre, and a gift for their opinion of the game.
struct FirstWeeksState {
    using Owner = PlayerState;
    int firstDay = 0; // the player's first day, in days since 1970
    std::set<int> steps; // the command centre's steps whose reward the player has taken, by number
    bool hasRated = false;
    bool hasThanks = false;
};

} // namespace practice
