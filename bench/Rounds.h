#pragma once

#include <cstdlib>

// How many rounds a benchmark takes that doesn't leave it to the library. `./check` only looks whether they all run.
inline int rounds(int measured) { return std::getenv("MARIVO_ONE_ROUND") ? 1 : measured; }
