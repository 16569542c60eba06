#pragma once

// How Leviathans come, and what fights against them do

#include "server/PlayerState.h"

namespace practice {

// It takes some five blows of the player's best fleet.
LeviathanState leviathanFor(const PlayerState& player, int now);
// What a friend brings whom the server plays: half as many ships as the owner has, so that his blow is felt.
std::vector<FleetState> fleetOfHelper(const PlayerState& owner, int now);
// Nobody loses ships. All who watch are told, the attacker, too.
const StrikeState& strike(LeviathanState& leviathan, PlayerState& attacker, const std::vector<FleetState>& fleets, int now);
void writeStrike(client::IoBuffer& buffer, const LeviathanState& leviathan, const StrikeState& strike);

} // namespace practice
