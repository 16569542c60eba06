#pragma once

#include <ctime>
#include <string>

inline constexpr int secondsAnHour = 3600;
inline constexpr int secondsADay = 24 * secondsAnHour;

// Calendar and clock fields of a time in seconds since 1970.
class timeKit {
public:
    static int millisecondNow(); // wraps
    static std::tm parserTime(long seconds); // local
    static std::tm parseGMTime(long seconds);
    static std::string getTimeFormat(int field); // 07, 12
};
