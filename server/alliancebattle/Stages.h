#pragma once

#include "server/RealmState.h"

namespace practice {

// What is left of a stage: percent, rounded up, so that 0 means beaten
int progressOf(const AllianceState& alliance, int stage);
// The same, as the game of this player is told it: below 0 where he has no chest to open
int progressFor(const AllianceState& alliance, int stage, int playerId);

} // namespace practice
