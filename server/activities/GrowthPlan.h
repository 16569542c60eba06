#pragma once

#include <set>

namespace practice {

struct Area;
extern const Area growthPlanArea;

struct GrowthPlanState {
    bool hasJoined = false;
    std::set<int> levels; // levels whose gems the player has taken
    std::set<int> numbers; // numbers of members whose reward the player has taken
    int told = 0; // how many members there were when the game last heard of it
};

} // namespace practice
