#pragma once

#include <algorithm>
#include <utility>

// How likely the commander's next promotion succeeds, in percent, and what his rank allows
struct Leadership {
    static std::pair<int, int> luckStep(); // so much luck adds so many percent
    static int luckBonus();
    // That a fleet can take along, for more ships
    static constexpr int medalsAtSea(int rank)
    {
        constexpr int firstRank = 8, most = 12;
        return std::clamp(rank - firstRank + 1, 0, most);
    }
    static int chance(); // with luck
};
