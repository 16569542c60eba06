#pragma once

#include <algorithm>
#include <cstdint>
#include <limits>

// Limits a value to the range of int. For sums of numbers from the server, which could overflow: they are calculated in
// 64 bits first. The result can be negated, since the smallest int is left out.
inline int clampToInt(std::int64_t value)
{
    constexpr std::int64_t most = std::numeric_limits<int>::max();
    return static_cast<int>(std::clamp(value, -most, most));
}
