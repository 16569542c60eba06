#pragma once

namespace practice {

class PlayerState;

void addHonourCoins(PlayerState& player, int amount);
bool payHonourCoins(PlayerState& player, int amount); // false where the player has too few

} // namespace practice
