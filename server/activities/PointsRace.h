#pragma once

#include <map>
#include <set>

namespace practice {

class PlayerState;

// A player's fights and points in one round of the points race. A match is one kind of fights.
struct PointsRaceState {
    using Owner = PlayerState;
    int round = -1;
    std::map<int, int> countedFrom; // how often the player had fought before the round began, by match
    std::map<int, int> points; // the player's points in this round, by match
    std::set<int> steps; // steps whose reward the player has taken, as 10 * match + step
    std::set<int> places; // rankings whose prize the player has taken
    std::map<int, int> told; // the player's points as the game was last told, by match
};

} // namespace practice
