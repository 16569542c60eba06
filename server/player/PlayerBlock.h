#pragma once

// Writes what the game hears of a player at his login: those parts that it also hears when they have changed.

#include "client/IoBuffer.h"
#include "server/PlayerState.h"

#include <algorithm>

namespace practice {

// The seconds until `end`, as the game reads them: 0 only where `end` is 0.
inline int left(int end, int now) { return end ? std::max(end - now, 1) : 0; }

void writeLevels(client::IoBuffer& buffer, const std::map<int, int>& levels); // for skills and the like, by sid
void writeResources(const PlayerState& state, client::IoBuffer& buffer, int now);
void writeEnergy(const PlayerState& state, client::IoBuffer& buffer, int now);
// Writes usual and limited props in stacks, all others one by one.
void writeBag(const PlayerState& state, client::IoBuffer& buffer, int now);
// Writes how many seconds each service still lasts, or how many battles.
void writeServices(const PlayerState& state, client::IoBuffer& buffer, int now);
void writeVoyage(client::IoBuffer& buffer, const VoyageState& voyage, int now);
// Writes the usual damaged ships, then the stealth ships.
void writeAllDamagedShips(const PlayerState& state, client::IoBuffer& buffer);

} // namespace practice
