#pragma once

#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancewar/WarChestState.h"

namespace practice {

// The values are the buildings' sids.
enum class WarBuilding { GunSchool = 1, PlateMill, DryDock, WarCouncil, FuelDepot, SignalStation };

WarChestState& chestOf(RealmState& realm, const AllianceState& alliance);
int levelOf(const RealmState& realm, int alliance, WarBuilding building);
// Tells a member all about the alliance's chest when he joins, and on each new day.
void tellChest(RealmState& realm, const AllianceState& alliance, const PlayerState& member);
// Takes a player who has left the alliance out of its lists of donors.
void forgetDonor(RealmState& realm, const AllianceState& alliance, int playerId, int now);
void writeChest(const PlayerState& player, client::IoBuffer& buffer, int now);

} // namespace practice
