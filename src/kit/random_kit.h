#pragma once

#include <algorithm>

// What only has to look random draws from the one generator of the process, on the main thread. Global::initGame
// seeds it.

// From 0 to limit - 1.
inline int randomBelow(int limit) { return static_cast<int>(lrand48() % std::max(limit, 1)); }
// From low to just before high, in a hundred steps.
inline float randomBetween(float low, float high) { return low + (high - low) * static_cast<float>(randomBelow(100)) / 100; }
