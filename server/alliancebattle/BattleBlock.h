#pragma once

#include "server/RealmState.h"

namespace practice {

// What the alliance's block tells of its battles
void writeStages(client::IoBuffer& buffer, const AllianceState& alliance, int playerId);
// With the ships, orders and strength for them
void writeIslands(client::IoBuffer& buffer, const RealmState& realm, const AllianceState& alliance, int now);

} // namespace practice
