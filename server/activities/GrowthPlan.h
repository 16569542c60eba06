#pragma once

#include <set>

namespace practice {

class PlayerState;

struct GrowthPlanState {
    using Owner = PlayerState;
    bool hasJoined = false;
    std::set<int> levels; // levels whose reward the player has taken
    std::set<int> numbers; // rewards that the player has taken, by how many members of the plan they ask for
    int told = 0; // how many members the plan had when the game was last told
};

} // namespace practice
