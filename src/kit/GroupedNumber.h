#pragma once

#include <fmt/format.h>

#include <cstdint>
#include <string>

// 1,234,567
inline std::string groupedNumber(std::int64_t number) { return fmt::format("{}", fmt::group_digits(number)); }
