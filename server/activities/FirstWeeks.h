#pragma once

#include <set>

namespace practice {

struct Area;
extern const Area firstWeeksArea;

// What captains are offered in their first two weeks: a reward for every step of their command centre, and thanks for their opinion.
struct FirstWeeksState {
    int firstDay = 0; // since 1970
    std::set<int> steps; // that he has taken
    bool hasRated = false;
    bool hasThanks = false;
};

} // namespace practice
