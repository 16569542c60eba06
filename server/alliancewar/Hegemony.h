#pragma once

#include "server/PlayerState.h"
#include "server/RealmState.h"

namespace practice {

constexpr int neededLevel = 20, neededMaterial = 1500; // of an alliance

// Invented players of the other game server, who aren't known here
PlayerState foreigner(int number, int now);

// Whether this alliance can enrol now
bool canEnrol(RealmState& realm, const AllianceState& alliance);
void tellThatItCan(RealmState& realm, const AllianceState& alliance, int now);
bool hasEnrolled(const RealmState& realm, int alliance, int player);
void enrol(RealmState& realm, const AllianceState& alliance, int now);
void enrol(RealmState& realm, const AllianceState& alliance, const PlayerState& player, const std::vector<FleetState>& fleets, int now);
// Who leaves the alliance
void forgetFighter(RealmState& realm, const AllianceState& alliance, int playerId, int now);

int leftIn(const HegemonyTeamState& team); // its fighters who are unbeaten
// More of its fighters are unbeaten. Where the teams are equal, so are their victories: then the ships count that they have sunk.
bool isAhead(const HegemonyTeamState& team, const HegemonyTeamState& other);

void beginHegemony(RealmState& realm, int now); // a new war
void liveInHegemony(RealmState& realm, int now);
int nextInHegemony(const RealmState& realm);

} // namespace practice
