#pragma once

#include <set>

namespace practice {

struct Area;
extern const Area growthPlanArea;

struct GrowthPlanState {
    bool hasJoined = false;
    std::set<int> levels; // levels whose reward the player has taken
    std::set<int> numbers; // numbers of members of the plan whose reward the player has taken
    int told = 0; // how many members the plan had when the game was last told
};

} // namespace practice
