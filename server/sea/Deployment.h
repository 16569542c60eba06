#pragma once

#include "server/Command.h"

namespace practice {

// The fleets that a player sends out, and the leaders' medals that he uses for them.
struct Deployment {
    int leaders = 0;
    std::vector<FleetState> fleets;
};

// Reads fleets from a request, and refuses fleets that the game would never send.
std::vector<FleetState> readPlaces(client::IoBuffer& request);
std::vector<FleetState> readPlacesLast(client::IoBuffer& request); // for requests with the place of the ships at the end of each entry
Deployment readDeployment(CommandRequest& request, bool takesLeaders = false);
std::vector<FleetState> readSquadrons(CommandRequest& request); // reads the squadrons of requests that send no leaders' medals
bool fits(const PlayerState& player, const FleetState& squadron, int leaders = 0);
void checkSize(const PlayerState& player, const std::vector<FleetState>& squadrons, int leaders = 0);
void checkShips(const PlayerState& player, const std::vector<FleetState>& fleets); // refuses a request without ships, or with missing ones

// The strongest squadrons of the ships in port and in the defence. They fight where the player hasn't chosen a fleet.
std::vector<FleetState> bestFleet(const PlayerState& player);
// The fleet that attackers meet at a player's home: his defence. If he has never chosen one but wants it refilled, his
// best fleet.
std::vector<FleetState> homeFleet(const PlayerState& player);

} // namespace practice
