#pragma once

#include <set>

namespace practice {

struct Area;
extern const Area firstWeeksArea;

// Captains are offered two things in their first two weeks: a reward for every step of their command centre, and thanks for
// their opinion.
struct FirstWeeksState {
    int firstDay = 0; // the player's first day, in days since 1970
    std::set<int> steps; // numbers of the steps whose reward the player has taken
    bool hasRated = false;
    bool hasThanks = false;
};

} // namespace practice
