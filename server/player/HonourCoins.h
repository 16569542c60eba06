#pragma once

namespace practice {

class PlayerState;

void addHonourCoins(PlayerState& player, int amount);
void payHonourCoins(PlayerState& player, int amount); // refuses the request where the player has too few

} // namespace practice
