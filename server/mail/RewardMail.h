#pragma once

#include "server/Records.h"

namespace practice {

class PlayerState;

// What a player has won is his, also when he hasn't fetched it in time. Without rewards, nothing is sent.
void mailRewards(
    PlayerState& player, const std::string& title, const std::string& text, const std::vector<RewardState>& rewards, int sentAt);

// Of something that is over, which the letter names as its screen does: "Gem days are over"
void mailUnclaimed(
    PlayerState& player, const std::string& title, const std::string& whatIsOver, const std::vector<RewardState>& rewards, int now);

// What is in a bag for certain
std::vector<RewardState> contentOf(int bag);

} // namespace practice
