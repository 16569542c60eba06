/*
 * Reads the system clock and splits seconds since 1970 into calendar fields, by local or Greenwich
 * time; nothing is kept between calls.
 */
#include "kit/timeKit.h"

#include <chrono>

int timeKit::millisecondNow()
{
    auto now = std::chrono::system_clock::now().time_since_epoch();
    return static_cast<int>(std::chrono::duration_cast<std::chrono::milliseconds>(now).count());
}

std::tm timeKit::parserTime(long seconds)
{
    std::time_t time = seconds;
    // Zeroed first, so that the fields are defined even where the conversion fails.
    std::tm fields {};
    localtime_r(&time, &fields);
    return fields;
}

std::tm timeKit::parseGMTime(long seconds)
{
    std::time_t time = seconds;
    std::tm fields {};
    gmtime_r(&time, &fields);
    return fields;
}

std::string timeKit::getTimeFormat(int field) { return (field < 10 ? "0" : "") + std::to_string(field); }
