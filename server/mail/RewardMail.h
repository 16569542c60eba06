#pragma once

#include "server/Records.h"

namespace practice {

class PlayerState;

// Mails a player what he has won and didn't fetch in time. Without rewards, no mail is sent.
void mailRewards(
    PlayerState& player, const std::string& title, const std::string& text, const std::vector<RewardState>& rewards, int sentAt);

// Mails the unclaimed rewards of an activity. The letter begins with whatIsOver, a sentence such as "Gem days are
// over".
void mailUnclaimed(
    PlayerState& player, const std::string& title, const std::string& whatIsOver, const std::vector<RewardState>& rewards, int now);

// The rewards that everybody who opens the bag gets
std::vector<RewardState> contentOf(int bag);

} // namespace practice
