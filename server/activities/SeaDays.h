#pragma once

#include "server/activities/Week.h"

#include <set>

namespace practice {

struct Area;
extern const Area seaDaysArea;

// On which days of the week the player has been aboard, and what he has taken for it.
struct SeaDaysState {
    Week week;
    std::set<int> aboard;
    std::set<int> taken;
    int boughtBack = 0; // days that he had missed
};

} // namespace practice
