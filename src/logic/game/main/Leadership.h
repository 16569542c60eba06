#pragma once

#include <utility>

// How likely the commander's next promotion succeeds, in percent
struct Leadership {
    static std::pair<int, int> luckStep(); // points of luck, and the percent that they add to the chance
    static int luckBonus();
    static int chance(); // the promotion's chance in percent, with the bonus for luck
};
