#pragma once

#include "server/RealmState.h"
#include "server/sea/Battle.h"

// The stages that the members of an alliance fight down together. They begin anew each Monday.

namespace practice {

// What is left of a stage: percent, rounded up, so that 0 means beaten
int progressOf(const AllianceState& alliance, int stage);
// The same, as the game of this player is told it: below 0 where he has no chest to open
int progressFor(const AllianceState& alliance, int stage, int playerId);
int shipsOf(int stage); // when nobody has fought there yet
const std::vector<int>& shipsLeft(AllianceState& alliance, int stage); // of each squadron

struct StageAttack {
    const PlayerState& member;
    int stage = 0;
    BattleSide fleet;
    int blindness = 0; // of the enemy: percent that his guns lose
};
// What it sinks stays sunk, and all members see it. The last ship opens a chest for each of them.
Battle attackStage(RealmState& realm, AllianceState& alliance, const StageAttack& attack, int now);

std::vector<RewardState> openStageChest(PlayerState& player, StageState& stage, int sid);
// By mail, to who is no member any more
void sendStageChests(RealmState& realm, AllianceState& alliance, int playerId, int now);

// The server's own members fight, too. Those whom it leads have done so before.
void beginStages(RealmState& realm, int now);
void liveInStages(RealmState& realm, int now);
int nextInStages(const RealmState& realm);

} // namespace practice
