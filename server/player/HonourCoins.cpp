/*
 * Keeps the player's honour coins, the sum of their changes and the news flag in step.
 */
#include "server/player/HonourCoins.h"

#include "server/Command.h"

namespace practice {

void addHonourCoins(PlayerState& player, int amount)
{
    player.resources[PlayerState::HonourCoins] += amount;
    player.news.honourCoins += amount;
    player.news.resources = true;
}

void payHonourCoins(PlayerState& player, int amount)
{
    if (player.resources[PlayerState::HonourCoins] < amount)
        throw Refusal("honour_coin_lack");
    // A payment enters the news as a negative change.
    addHonourCoins(player, -amount);
}

} // namespace practice
