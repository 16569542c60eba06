/*
 * Sets the TZ variable for the whole process and restores its former value, or its absence, at the
 * end.
 */
#pragma once

#include <cstdlib>
#include <ctime>
#include <string>

// Puts this device into another time zone while the object exists.
class TimeZone {
public:
    explicit TimeZone(const char* zone) { set(zone); }
    ~TimeZone() { set(m_wasSet ? m_before.c_str() : nullptr); }
    TimeZone(const TimeZone&) = delete;
    TimeZone& operator=(const TimeZone&) = delete;

private:
    static void set(const char* zone)
    {
        zone ? setenv("TZ", zone, 1) : unsetenv("TZ");
        tzset();
    }

    // Both members are initialised before the constructor's body changes TZ, and m_before needs
    // m_wasSet first.
    const bool m_wasSet = std::getenv("TZ") != nullptr;
    const std::string m_before = m_wasSet ? std::getenv("TZ") : "";
};
