#pragma once

#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancebattle/IslandsState.h"
#include "server/alliancebattle/NavyState.h"

// The islands that alliances fight for, and the ships that alliances have for these fights.

namespace practice {

std::vector<int> fightIslands(); // sids of the islands on the game's chart
AllianceState* holderOf(RealmState& realm, int island); // null while the island is free
int islandOf(const RealmState& realm, int allianceId); // 0 if the alliance holds no island
void settle(RealmState& realm, int island, int allianceId); // gives the island to the alliance; with id 0, the island becomes free
IslandReportState& report(RealmState& realm, IslandReportState report, int now);
ReportSideState sideOf(const AllianceState& alliance);
std::string nameOf(const RealmState& realm, const ReportSideState& side);

// Adds ships to the alliance's pool, and notes that this member gave them.
void give(RealmState& realm, AllianceState& alliance, const PlayerState& player, int sid, int count, int now);
// Moves the ships of finished yard orders to the alliance's pool.
void finishOrders(RealmState& realm, AllianceState& alliance, int now);

constexpr int fleetRest = 3 * 60; // seconds until the server may again send out the fleet of an alliance that players lead
// The fleet lands on the island, or fights the alliance that holds it. If no leader is named, a member whom the server plays
// leads the fleet.
const IslandReportState& attackIsland(
    RealmState& realm, AllianceState& attacker, int island, const std::vector<FleetState>& fleet, int now, const std::string& leader = {});
// Moves ships from the pool to the garrison, at most as many as the pool has.
void addToGarrison(NavyState& navy, int sid, int count, int slot);
// The alliance's members whom the server plays
std::vector<const PlayerState*> helpersOf(const RealmState& realm, const AllianceState& alliance);

void writeIsland(client::IoBuffer& buffer, const RealmState& realm, int island);
void writeShips(client::IoBuffer& buffer, const NavyState& navy);
void writeYards(client::IoBuffer& buffer, const NavyState& navy, int now);
void writeBattle(client::IoBuffer& buffer, const RealmState& realm, const IslandReportState& report);

void tellIsland(RealmState& realm, int island);
void tellIslandsOf(RealmState& realm, const AllianceState& alliance); // shows the alliance's new name at its island
void tellShips(RealmState& realm, const AllianceState& alliance);
void tellYards(RealmState& realm, const AllianceState& alliance, int now);
void changeStrength(RealmState& realm, AllianceState& alliance, int change);

} // namespace practice
