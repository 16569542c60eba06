#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

// For numbers that the server has sent, near whose limits a sum overflows: worked out in 64 bits, and then brought into range. The
// result can be negated.
inline int clampToInt(std::int64_t value)
{
    constexpr std::int64_t most = std::numeric_limits<int>::max();
    return static_cast<int>(std::clamp(value, -most, most));
}
