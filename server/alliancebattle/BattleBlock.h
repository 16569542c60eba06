#pragma once

#include "server/RealmState.h"

namespace practice {

// What the alliance's block tells of its battles
void writeStages(client::IoBuffer& buffer, const AllianceState& alliance, int playerId);
void writeIslands(client::IoBuffer& buffer); // with the ships, orders and strength for them

} // namespace practice
