#pragma once

#include <map>
#include <set>

namespace practice {

struct Area;
extern const Area pointsRaceArea;

// What a player has done in one round of the points race
struct PointsRaceState {
    int round = -1;
    std::map<int, int> countedFrom; // by match: how often he had fought before
    std::map<int, int> points; // likewise
    std::set<int> steps; // whose reward he has: 10 * match + step
    std::set<int> places; // likewise: rankings
    std::map<int, int> told; // by match: the points that the game knows
};

} // namespace practice
