#pragma once

#include <cstdlib>

// How many rounds a benchmark measures if it counts them itself. In `./check` it is one, which only shows that the
// benchmark still runs.
inline int rounds(int measured) { return std::getenv("MARIVO_ONE_ROUND") ? 1 : measured; }
