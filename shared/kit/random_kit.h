#pragma once

#include <algorithm>

// These functions use the process's random generator, which Global::initGame seeds. Only the main thread may call them,
// and only for things that needn't be unpredictable.

inline int randomBelow(int limit) { return static_cast<int>(lrand48() % std::max(limit, 1)); }
// A random number from low up to high, which is excluded; it is one of a hundred possible values.
inline float randomBetween(float low, float high) { return low + (high - low) * static_cast<float>(randomBelow(100)) / 100; }
