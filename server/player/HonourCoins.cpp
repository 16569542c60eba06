#include "server/player/HonourCoins.h"

#include "server/PlayerState.h"

namespace practice {

void addHonourCoins(PlayerState& player, int amount)
{
    player.resources[PlayerState::HonourCoins] += amount;
    player.news.honourCoins += amount;
    player.news.resources = true;
}

bool payHonourCoins(PlayerState& player, int amount)
{
    if (player.resources[PlayerState::HonourCoins] < amount)
        return false;
    addHonourCoins(player, -amount);
    return true;
}

} // namespace practice
