#pragma once

#include "server/RealmState.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancebattle/StageState.h"
#include "server/sea/Battle.h"

// The stages that the members of an alliance fight down together. They begin anew each Monday.

namespace practice {

// What is left of a stage: percent, rounded up, so that 0 means beaten
int progressOf(const AllianceState& alliance, int stage);
// What is left of a stage in percent, as this player's game shows it: below 0 if it is beaten and he has no chest to open
int progressFor(const AllianceState& alliance, int stage, int playerId);
int shipsOf(int stage); // ships of the stage before its first fight
const std::vector<int>& shipsLeft(AllianceState& alliance, int stage); // ships left in each squadron

struct StageAttack {
    const PlayerState& member;
    int stage = 0;
    BattleSide fleet;
    int blindness = 0; // percent that all enemy ships lose of their attack
};
// A member attacks a stage. Sunk ships stay sunk for the whole alliance.
Battle attackStage(RealmState& realm, AllianceState& alliance, const StageAttack& attack, int now);

std::vector<RewardState> openStageChest(PlayerState& player, StageState& stage, int sid);
// Mails a player who leaves the alliance what his unopened chests hold.
void sendStageChests(RealmState& realm, AllianceState& alliance, int playerId, int now);

// In a new game world, each alliance has already beaten some stages, the more the higher its level.
void beginStages(RealmState& realm, int now);
void liveInStages(RealmState& realm, int now);
int nextInStages(const RealmState& realm);

} // namespace practice
