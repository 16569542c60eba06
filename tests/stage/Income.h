#pragma once

#include <cstdint>
#include <gmock/gmock.h>

// So much gold, and what the port has made while the test waited for an answer
inline auto isWithIncome(std::int64_t gold)
{
    constexpr std::int64_t mostMeanwhile = 1000;
    return testing::AllOf(testing::Ge(gold), testing::Le(gold + mostMeanwhile));
}
