#pragma once

// Writes what the game hears of the campaign at the player's login

#include "client/IoBuffer.h"

namespace practice {

class PlayerState;

void writeCampaign(const PlayerState& player, client::IoBuffer& buffer, int now);
void writeRift(const PlayerState& player, client::IoBuffer& buffer, int now);
void writeRuins(const PlayerState& player, client::IoBuffer& buffer, int now);
void writeChapterBuffs(const PlayerState& player, client::IoBuffer& buffer, int now);
void writeArmsConvoys(const PlayerState& player, client::IoBuffer& buffer, int now);

} // namespace practice
