#pragma once

#include "server/PlayerState.h"
#include "server/RealmState.h"

namespace practice {

// By their sids
enum class WarBuilding { GunSchool = 1, PlateMill, DryDock, WarCouncil, FuelDepot, SignalStation };

WarChestState& chestOf(RealmState& realm, const AllianceState& alliance);
int levelOf(const RealmState& realm, int alliance, WarBuilding building);
// For who comes into an alliance, and on a new day
void tellChest(RealmState& realm, const AllianceState& alliance, const PlayerState& member);
// Who has left is in no list any more.
void forgetDonor(RealmState& realm, const AllianceState& alliance, int playerId, int now);
void writeChest(const PlayerState& player, client::IoBuffer& buffer, int now);

} // namespace practice
