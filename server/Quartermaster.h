#pragma once

#include "server/PlayerState.h"

namespace practice {

// The goods of two shops, which change every few hours. Each player can buy each of them once.
void writeQuartermaster(const PlayerState& player, client::IoBuffer& buffer, int now);
void writeHonourShop(const PlayerState& player, client::IoBuffer& buffer, int now);

} // namespace practice
