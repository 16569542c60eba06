#pragma once

#include <ctime>

namespace practice {

// Days and weeks end at midnight where the players are, as the game has it.
inline int toLocalTime(int now)
{
    std::time_t seconds = now;
    std::tm time {};
    localtime_r(&seconds, &time);
    return now + static_cast<int>(time.tm_gmtoff);
}

} // namespace practice
