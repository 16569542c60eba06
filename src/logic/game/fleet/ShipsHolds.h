#pragma once

#include <cstdint>

// How much `num` ships carry at a place in a fleet, counted from 0, with all bonuses of the player.
std::int64_t shipsHolds(int sid, int num, int place);
