#pragma once

#include <cstdint>

namespace client {

// While one exists, the device's clock stands still for this thread: all times that one message tells count from the same moment.
class StandingClock {
public:
    StandingClock();
    ~StandingClock();
    StandingClock(const StandingClock&) = delete;
    StandingClock& operator=(const StandingClock&) = delete;

private:
    std::int64_t m_before;
};

} // namespace client
