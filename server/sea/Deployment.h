#pragma once

#include "server/Command.h"

namespace practice {

// The fleets that a player sends out, as every such request tells them.
struct Deployment {
    int leaders = 0;
    std::vector<FleetState> fleets;
};

// These refuse what no player could have sent.
std::vector<FleetState> readPlaces(client::IoBuffer& request);
Deployment readDeployment(Visit& visit, bool takesLeaders = false);
std::vector<FleetState> readSquadrons(Visit& visit); // without medals
bool fits(const PlayerState& player, const FleetState& squadron, int leaders = 0);
void checkSize(const PlayerState& player, const std::vector<FleetState>& squadrons, int leaders = 0);

// The strongest squadrons that lie at home, with the ships on guard. They fight for whoever hasn't chosen any.
std::vector<FleetState> bestFleet(const PlayerState& player);
// Whom an attacker meets at a player's home: the defence, or the best fleet of whoever has never chosen one but wants it refilled
std::vector<FleetState> homeFleet(const PlayerState& player);

} // namespace practice
