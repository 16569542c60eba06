#pragma once

#include "server/RealmState.h"

// The islands that alliances fight for, and their ships for it. All who it concerns are told.

namespace practice {

std::vector<int> fightIslands(); // those that are on the game's chart
AllianceState* holderOf(RealmState& realm, int island); // null while it is free
int islandOf(const RealmState& realm, int allianceId); // 0 without one
void settle(RealmState& realm, int island, int allianceId); // or leaves it free, with 0
IslandReportState& report(RealmState& realm, IslandReportState report, int now);
ReportSideState sideOf(const AllianceState& alliance);
std::string nameOf(const RealmState& realm, const ReportSideState& side);

// What a member gives, or one whom the server moves
void give(RealmState& realm, AllianceState& alliance, const PlayerState& player, int sid, int count, int now);
// The yards whose work is done bring their ships.
void finishOrders(RealmState& realm, AllianceState& alliance, int now);

constexpr int fleetRest = 3 * 60; // after it has sailed
// Its fleet lands on an island, or fights whoever is there. One of the members whom the server plays leads it, unless somebody else
// is named.
const IslandReportState& attackIsland(
    RealmState& realm, AllianceState& attacker, int island, const std::vector<FleetState>& fleet, int now, const std::string& leader = {});
void addToGarrison(NavyState& navy, int sid, int count, int slot); // from the other ships, as many as there are
// The alliance's members whom the server plays
std::vector<const PlayerState*> helpersOf(const RealmState& realm, const AllianceState& alliance);

// As the game reads them
void writeIsland(client::IoBuffer& buffer, const RealmState& realm, int island);
void writeShips(client::IoBuffer& buffer, const NavyState& navy);
void writeYards(client::IoBuffer& buffer, const NavyState& navy, int now);
void writeBattle(client::IoBuffer& buffer, const RealmState& realm, const IslandReportState& report);

void tellIsland(RealmState& realm, int island);
void tellIslandsOf(RealmState& realm, const AllianceState& alliance); // which has a new name
void tellShips(RealmState& realm, const AllianceState& alliance);
void tellYards(RealmState& realm, const AllianceState& alliance, int now);
void changeStrength(RealmState& realm, AllianceState& alliance, int change);

} // namespace practice
