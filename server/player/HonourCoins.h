#pragma once

#include <cstdint>

namespace practice {

class PlayerState;

struct HonourCoinsState {
    using Owner = PlayerState;
    std::int64_t change = 0; // by how much the number of the player's coins has changed since his game was last told
};

void addHonourCoins(PlayerState& player, int amount);
bool payHonourCoins(PlayerState& player, int amount); // false where the player has too few

} // namespace practice
