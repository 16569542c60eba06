#pragma once

#include <cstdint>

namespace client {

// While a StandingClock exists, the device's clock stands still on this thread, so that all times in one message are
// compared with the same moment.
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
