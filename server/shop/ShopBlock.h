#pragma once

// Writes what the game hears of the shop: at the player's login, and some of it again when it has changed

#include "server/Records.h"

namespace practice {

class PlayerState;

void writeMarket(const PlayerState& player, client::IoBuffer& buffer, int now);
void writeLimitedOffers(const PlayerState& player, client::IoBuffer& buffer, int now);
void writeSale(const PlayerState& player, client::IoBuffer& buffer, int now);
void writeDiscounts(const PlayerState& player, client::IoBuffer& buffer, int now);
void writeVipOffers(const PlayerState& player, client::IoBuffer& buffer, int now);
void writeVipPackages(const PlayerState& player, client::IoBuffer& buffer, int now);
void writeGiftPack(const PlayerState& player, client::IoBuffer& buffer, int now);
void tellOffers(PlayerState& player, std::vector<Push>& pushes, int now);

} // namespace practice
