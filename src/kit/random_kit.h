#pragma once

#include <algorithm>
#include <cstdlib>

// What only has to look random draws from the one generator of the process, on the main thread. Global::initGame
// seeds it.

// From 0 to limit - 1.
inline int randomBelow(int limit) { return static_cast<int>(lrand48() % std::max(limit, 1)); }
