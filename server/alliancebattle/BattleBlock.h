#pragma once

#include "server/RealmState.h"
#include "server/alliance/AllianceState.h"

namespace practice {

// Writes how much of each stage is left and, once it is beaten, whether this player has a chest to open there.
void writeStages(client::IoBuffer& buffer, const AllianceState& alliance, int playerId);
// Writes who holds the islands, and the ships and yard orders that the alliance has for them.
void writeIslands(client::IoBuffer& buffer, const RealmState& realm, const AllianceState& alliance, int now);

} // namespace practice
