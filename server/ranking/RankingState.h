#pragma once

#include <map>

namespace practice {

struct Area;
class PlayerState;
extern const Area rankingArea; // of all players of a game server, by what they have

// All ships of a player by sid, wherever they are
std::map<int, int> shipsOf(const PlayerState& player);
// The strength of the fleets, which the game calls honour
int honourOf(const PlayerState& player);
// From 1, by battle power and by achievements
int powerPlaceOf(const PlayerState& player);
int achievementPlaceOf(const PlayerState& player);

} // namespace practice
