#pragma once

#include <algorithm>
#include <chrono>

// Limits how long a test waits for something: half a minute. If the machine stands still for a while, little of that is
// used up, since a round counts for at most 50 ms.
class Patience {
public:
    // Has to be called in each round of the waiting. Returns false once the time is over.
    bool lasts()
    {
        constexpr Clock::duration longestRound = std::chrono::milliseconds(50);
        const auto now = Clock::now();
        m_left -= std::min(now - m_before, longestRound);
        m_before = now;
        return m_left > Clock::duration::zero();
    }

private:
    using Clock = std::chrono::steady_clock;
    Clock::duration m_left = std::chrono::seconds(30);
    Clock::time_point m_before = Clock::now();
};
