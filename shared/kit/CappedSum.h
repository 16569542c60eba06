#pragma once

#include <cstdint>
#include <limits>

// Adds two numbers; a sum that is too large for 64 bits becomes the largest number, or its negative.
inline std::int64_t cappedSum(std::int64_t a, std::int64_t b)
{
    constexpr std::int64_t most = std::numeric_limits<std::int64_t>::max();
    if (a > 0 && b > most - a)
        return most;
    if (a < 0 && b < -most - a)
        return -most;
    return a + b;
}
