#pragma once

#include <ctime>

// Converts seconds since 1970 into the time that the clock on the main screen showed at that moment. That clock is the
// server's, whatever time zone the device is in.
std::tm portTime(int seconds);
