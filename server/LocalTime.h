#pragma once

#include "client/ClientHelpers.h"
#include "kit/timeKit.h"

#include <ctime>

namespace practice {

inline int now() { return client::currentTimeSeconds(); }

// Days and weeks end at midnight where the players are, as the game has it.
inline int toLocalTime(int now)
{
    std::time_t seconds = now;
    std::tm time {};
    localtime_r(&seconds, &time);
    return now + static_cast<int>(time.tm_gmtoff);
}

inline int dayOf(int now) { return toLocalTime(now) / secondsADay; } // since 1970
inline int secondsToMidnight(int now) { return secondsADay - toLocalTime(now) % secondsADay; }

} // namespace practice
