#pragma once

#include "server/Command.h"

namespace practice {

// The fleets that a player sends out, as every such request tells them.
struct Deployment {
    int leaders = 0;
    std::vector<FleetState> fleets;
};

// Both refuse what no player could have sent.
std::vector<FleetState> readPlaces(client::IoBuffer& request);
Deployment readDeployment(Visit& visit);

} // namespace practice
