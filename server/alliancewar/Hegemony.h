#pragma once

#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancewar/HegemonyState.h"

namespace practice {

// An invented player of the other game server, who fights in the enemy's team
PlayerState foreigner(int number, int now);

bool canEnrol(RealmState& realm, const AllianceState& alliance);
void tellThatItCan(RealmState& realm, const AllianceState& alliance, int now);
bool hasEnrolled(const RealmState& realm, int alliance, int player);
void enrol(RealmState& realm, const AllianceState& alliance, int now);
void enrol(RealmState& realm, const AllianceState& alliance, const PlayerState& player, const std::vector<FleetState>& fleets, int now);
// Takes a player who leaves the alliance out of its team, as long as members can enrol.
void forgetFighter(RealmState& realm, const AllianceState& alliance, int playerId, int now);

int leftIn(const HegemonyTeamState& team); // number of unbeaten fighters
// Whether the first team has more unbeaten fighters. If both have the same number, the ships count that they have sunk.
bool isAhead(const HegemonyTeamState& team, const HegemonyTeamState& other);

void beginHegemony(RealmState& realm, int now); // begins a new server war
void liveInHegemony(RealmState& realm, int now);
int nextInHegemony(const RealmState& realm);

} // namespace practice
