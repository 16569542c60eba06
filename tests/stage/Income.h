#pragma once

#include <cstdint>
#include <gmock/gmock.h>

// Matches this amount of gold, or a little more, since the port produces gold while the test waits for an answer.
inline auto isWithIncome(std::int64_t gold)
{
    constexpr std::int64_t mostMeanwhile = 1000;
    return testing::AllOf(testing::Ge(gold), testing::Le(gold + mostMeanwhile));
}
