#pragma once

#include <algorithm>

// How many medals of leadership the fleet of a player with this rank can take along; each makes room for more ships.
constexpr int medalsAtSea(int rank)
{
    constexpr int firstRank = 8, most = 12;
    return std::clamp(rank - firstRank + 1, 0, most);
}
