#pragma once

#include <algorithm>

// How many medals of leadership a commander's fleet can take along, for more ships
constexpr int medalsAtSea(int rank)
{
    constexpr int firstRank = 8, most = 12;
    return std::clamp(rank - firstRank + 1, 0, most);
}
