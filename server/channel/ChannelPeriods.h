#pragma once

#include "server/RealmState.h"
#include "server/sea/Battle.h"

namespace practice {

// A place in the ranking of a degree
struct ChannelResult {
    const PlayerState* player = nullptr;
    int farthest = 0; // of his points, a sid
    int stars = 0;
    int score = 0;
};

std::vector<int> pointsOfDegree(int degree);
BattleSide enemyAt(int point);
// What a fight adds to the player's score
int scoreOf(const Battle& battle, int point);

// The best first, with those of the server's own players, who fight all the time
std::vector<ChannelResult> channelRanking(const RealmState& realm, int degree, int now);
// What a rank brings at the end
std::vector<RewardState> channelRewards(int degree, int rank);
// Where it still waits, though its time is over
void mailRankAward(PlayerState& player, int at);

// Whether this was the best fight there
bool keepRecord(ChannelPeriodState& channel, const ChannelRecordState& record);
// The own players have theirs, too.
std::vector<const ChannelRecordState*> recordsOf(RealmState& realm, int degree, int now);
// As the game reads a battle of several fleets
void writeChannelBattle(client::IoBuffer& buffer, const Battle& battle, std::size_t ownFleets, std::size_t otherFleets);

void beginChannel(RealmState& realm, int now);
void advanceChannel(RealmState& realm, int now);
int nextInChannel(const RealmState& realm);

} // namespace practice
