#pragma once

#include "server/PlayerState.h"

#include <string>
#include <vector>

namespace practice {

// An invented player who takes part in contests between servers. His number decides everything about him.
struct Captain {
    PlayerState state;
    std::string server;
};

// All invented captains, the strongest first.
const std::vector<Captain>& captains();

// The greatest fleet that an invented player can send out.
std::vector<FleetState> fullFleetOf(const PlayerState& player);

// Gives an invented player officers that fit his level; `number` decides which.
void hireCrew(PlayerState& state, int number);
// A copy of an invented player, with officers made up for him, for fights away from home.
PlayerState withCrew(PlayerState player);

void writeCrew(client::IoBuffer& buffer, const PlayerState& player);

} // namespace practice
