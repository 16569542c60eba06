#pragma once

#include <ctime>

// When something happened, as the clock on the main screen told it then. That is the server's, wherever the player is and whatever
// his device says. Takes seconds since 1970, as the server sends them.
std::tm portTime(int seconds);
