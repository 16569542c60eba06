#pragma once

#include <utility>

// How likely the commander's next promotion succeeds, in percent, and what his rank allows
struct Leadership {
    static std::pair<int, int> luckStep(); // so much luck adds so many percent
    static int luckBonus();
    static int medalsAtSea(int rank); // that a fleet can take along, for more ships
    static int chance(); // with luck
};
