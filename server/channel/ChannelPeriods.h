#pragma once

#include "server/RealmState.h"
#include "server/channel/ChannelState.h"
#include "server/sea/Battle.h"

namespace practice {

// A player's place in the ranking of a degree of difficulty
struct ChannelResult {
    const PlayerState* player = nullptr;
    int farthest = 0; // sid of the last point that the player has conquered
    int stars = 0;
    int score = 0;
};

std::vector<int> pointsOfDegree(int degree);
BattleSide enemyAt(int point);
// The score of a fight at a point; 0 if the player has lost it
int scoreOf(const Battle& battle, int point);

// The ranking of a degree of difficulty, the best player first. It includes the players whom the server invents.
std::vector<ChannelResult> channelRanking(const RealmState& realm, int degree, int now);
// The rewards for a rank at the end of a period
std::vector<RewardState> channelRewards(int degree, int rank);
// Sends the player the reward for his rank by mail, if he hasn't claimed it in time.
void mailRankAward(PlayerState& player, int at);

// Keeps the fight if it is the best one at its point. Returns whether it is.
bool keepRecord(ChannelPeriodState& channel, const ChannelRecordState& record);
// The best fight at each point of a degree of difficulty that somebody has conquered. If only invented players have, a fight of
// theirs is made up.
std::vector<const ChannelRecordState*> recordsOf(RealmState& realm, int degree, int now);
// Writes a battle of several fleets as the game reads it.
void writeChannelBattle(client::IoBuffer& buffer, const Battle& battle, std::size_t ownFleets, std::size_t otherFleets);

void beginChannel(RealmState& realm, int now);
void advanceChannel(RealmState& realm, int now);
int nextInChannel(const RealmState& realm);

} // namespace practice
