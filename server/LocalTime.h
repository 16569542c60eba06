#pragma once

#include "client/ClientHelpers.h"
#include "kit/timeKit.h"

#include <ctime>

namespace practice {

inline int now() { return client::currentTimeSeconds(); }

// Days and weeks end at midnight in the players' time zone, as they do in the game.
inline int toLocalTime(int now)
{
    std::time_t seconds = now;
    std::tm time {};
    localtime_r(&seconds, &time);
    return now + static_cast<int>(time.tm_gmtoff);
}

inline int dayOf(int now) { return toLocalTime(now) / secondsADay; } // the number of the day since 1970

// The seconds until the players' clocks show this time, or less than 0 since they did; also where summer time begins or ends
// between the two moments.
inline int secondsToLocalTime(int time, int now)
{
    const int left = time - toLocalTime(now);
    const int changed = left + time - toLocalTime(now + left);
    return toLocalTime(now + changed) < time ? left : changed; // where summer time begins at midnight, no clock shows that time
}

inline int secondsToMidnight(int now) { return secondsToLocalTime((dayOf(now) + 1) * secondsADay, now); }

} // namespace practice
