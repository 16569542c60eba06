#pragma once

#include "server/PlayerState.h"

namespace practice {

constexpr int quartermasterLevel = 8; // of the player, from which on both shops are open

// The goods of two shops, which change every few hours. Each player can buy each of them once.
void writeQuartermaster(const PlayerState& player, client::IoBuffer& buffer, int now);
void writeHonourShop(const PlayerState& player, client::IoBuffer& buffer, int now);

} // namespace practice
