#pragma once

#include "server/PlayerState.h"
#include "server/boss/LeviathanState.h"

namespace practice {

// Makes a Leviathan that the player's best fleet sinks with about five strikes.
LeviathanState leviathanFor(const PlayerState& player, int now);
// Returns the fleet of a helper whom the server plays. With half the owner's ships, its strike is felt.
std::vector<FleetState> fleetOfHelper(const PlayerState& owner, int now);
// Lets the attacker strike the Leviathan, without losing ships, and tells all of its hunters.
const StrikeState& strike(LeviathanState& leviathan, PlayerState& attacker, const std::vector<FleetState>& fleets, int now);
void writeStrike(client::IoBuffer& buffer, const LeviathanState& leviathan, const StrikeState& strike);

} // namespace practice
