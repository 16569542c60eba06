#pragma once

#include "client/IoBuffer.h"

#include <cstdint>
#include <utility>

namespace practice {

class PlayerState;

std::int64_t achievementValue(const PlayerState& player, int sid); // the number that the achievement counts
std::pair<int, int> achievementPoints(const PlayerState& player); // the player's points, and the most that anybody can have
// Notes the values that have changed since the game was last told.
void checkAchievements(PlayerState& player);
bool claimAchievement(PlayerState& player, int sid);
void writeAchievements(const PlayerState& player, client::IoBuffer& buffer, int now);
void writeAchievement(const PlayerState& player, client::IoBuffer& buffer, int sid);
void writeAchievementPoints(const PlayerState& player, client::IoBuffer& buffer);

} // namespace practice
