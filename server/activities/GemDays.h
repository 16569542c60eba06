#pragma once

#include "server/activities/Week.h"

#include <cstdint>
#include <map>
#include <set>

namespace practice {

struct Area;
extern const Area gemDaysArea;

// What buying gems brings within a week, and what is given back of those that were spent on a day.
struct GemDaysState {
    std::int64_t bought = 0; // gems, ever
    std::int64_t spent = 0;
    static constexpr int spentByVeterans = 1100; // on the day on which they are first seen

    Week week;
    std::int64_t boughtBefore = 0; // the week
    std::set<int> steps; // of what was bought, whose rewards he has taken
    std::set<int> days; // on which he has bought some
    std::set<int> dayAwards; // that he has taken: 0 for the first such day

    int day = 0; // today, since 1970
    std::int64_t spentBefore = 0; // today
    std::map<int, int> shares; // by day, since 1970: gems spent, of which he hasn't taken his share

    // What the game was last told
    std::int64_t toldBought = 0;
    std::int64_t toldSpent = 0;
    int newStep = 0; // that it wasn't told of yet
};

} // namespace practice
