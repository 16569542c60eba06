#pragma once

#include <map>

namespace practice {

// By sid: what is cheaper for a while, with its price in gems, and what is sold in a limited number.
inline const std::map<int, int> salePrices { { 1102, 60 }, { 1502, 60 }, { 2019, 35 }, { 2052, 25 }, { 3009, 70 }, { 4002, 55 } };
inline const std::map<int, int> limitedOffers { { 8001, 5 }, { 8002, 3 }, { 8003, 1 } };

} // namespace practice
