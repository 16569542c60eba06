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

// Until the players' clocks show that time, also where summer time begins or ends meanwhile
inline int secondsToLocalTime(int time, int now)
{
    const int left = time - toLocalTime(now);
    const int changed = left + time - toLocalTime(now + left);
    return toLocalTime(now + changed) < time ? left : changed; // where it begins at midnight, no clock shows that time
}

inline int secondsToMidnight(int now) { return secondsToLocalTime((dayOf(now) + 1) * secondsADay, now); }

} // namespace practice
