#pragma once

#include "server/PlayerState.h"

#include <string>
#include <vector>

namespace practice {

// An invented captain whom players of all servers know. All that he is follows from his number.
struct Captain {
    PlayerState state;
    std::string server;
};

// The strongest first
const std::vector<Captain>& captains();

// All that one of the server's own players can send out at once
std::vector<FleetState> fullFleetOf(const PlayerState& player);

// Officers who have grown with an invented captain, others for each number
void hireCrew(PlayerState& state, int number);
// He as he comes with them, while at home he has none
PlayerState withCrew(PlayerState player);

// The officers of somebody's fleet, place by place
void writeCrew(client::IoBuffer& buffer, const PlayerState& player);

} // namespace practice
