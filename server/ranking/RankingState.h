#pragma once

#include <map>

namespace practice {

class PlayerState;

// How many undamaged ships of each kind a player has, wherever they are, by sid
std::map<int, int> shipsOf(const PlayerState& player);
// The strength of all the player's undamaged ships, which the game calls honour
int honourOf(const PlayerState& player);
// The player's place in the ranking by battle power, from 1
int powerPlaceOf(const PlayerState& player);
int achievementPlaceOf(const PlayerState& player);

} // namespace practice
