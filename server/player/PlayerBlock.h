#pragma once

#include "client/IoBuffer.h"
#include "server/PlayerState.h"

#include <algorithm>

namespace practice {

// How the game is told of a player at his login. These pieces it hears anew when they have changed.

inline int left(int end, int now) { return end ? std::max(end - now, 1) : 0; }

void writeResources(const PlayerState& state, client::IoBuffer& buffer, int now);
void writeEnergy(const PlayerState& state, client::IoBuffer& buffer, int now);
// Stacks where the data says that the prop has some, else one record each.
void writeBag(const PlayerState& state, client::IoBuffer& buffer, int now);
// Seconds that they last, or battles
void writeServices(const PlayerState& state, client::IoBuffer& buffer, int now);
void writeVoyage(client::IoBuffer& buffer, const VoyageState& voyage, int now);
// The usual ships, then the new ones
void writeAllDamagedShips(const PlayerState& state, client::IoBuffer& buffer);
void writeLimitedOffers(const PlayerState& state, client::IoBuffer& buffer, int now);
void writeDiscounts(const PlayerState& state, client::IoBuffer& buffer, int now);
void writePackages(const PlayerState& state, client::IoBuffer& buffer, bool isWeekly);
void writeSpecialPackage(const PlayerState& state, client::IoBuffer& buffer, int now);

} // namespace practice
