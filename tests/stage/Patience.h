#pragma once

#include <algorithm>
#include <chrono>

// How long a test waits for what has to come: half a minute of real time. A machine that stands still for a while, or is
// busy with others, uses little of it up.
class Patience {
public:
    // Asked in each round of the waiting.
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
