#pragma once

#include <cstdint>

// The room in the holds of so many of the player's ships in a place of a fleet, counted from 0, with all that enlarges it
std::int64_t shipsHolds(int sid, int num, int place);
