#pragma once

// How Leviathans come, and what fights against them do

#include "server/PlayerState.h"

namespace practice {

// It takes some five blows of the player's best fleet.
LeviathanState leviathanFor(const PlayerState& player, int now);
// Nobody loses ships. All who watch are told, the attacker, too.
const StrikeState& strike(LeviathanState& leviathan, PlayerState& attacker, const std::vector<FleetState>& fleets, int now);
void writeStrike(client::IoBuffer& buffer, const LeviathanState& leviathan, const StrikeState& strike);

} // namespace practice
