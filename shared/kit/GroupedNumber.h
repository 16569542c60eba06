#pragma once

#include <fmt/format.h>

#include <cstdint>
#include <string>

// Writes a number with commas, such as 1,234,567.
inline std::string groupedNumber(std::int64_t number) { return fmt::format("{}", fmt::group_digits(number)); }
