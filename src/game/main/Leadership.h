#pragma once

#include <utility>

// How likely the commander's next promotion succeeds, in percent
struct Leadership {
    static std::pair<int, int> luckStep(); // so much luck adds so many percent
    static int luckBonus();
    static int chance(); // with luck
};
