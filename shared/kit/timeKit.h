#pragma once

#include <ctime>
#include <string>

inline constexpr int secondsAMinute = 60;
inline constexpr int secondsAnHour = 3600;
inline constexpr int secondsADay = 24 * secondsAnHour;

// Splits a time in seconds since 1970 into the fields of date and clock.
class timeKit {
public:
    static int millisecondNow(); // milliseconds since 1970, of which only the lowest 32 bits are kept
    static std::tm parserTime(long seconds); // in the device's time zone
    static std::tm parseGMTime(long seconds);
    static std::string getTimeFormat(int field); // with two digits, such as 07
};
