#pragma once

#include "server/Command.h"

namespace practice {

// The fleets that a player sends out, as every such request tells them.
struct Deployment {
    int leaders = 0;
    std::vector<FleetState> fleets;
};

// Refuses what no player could have sent.
Deployment readDeployment(Visit& visit);

} // namespace practice
