#pragma once

// Who fights in the tournament, and how

#include "server/sea/Battle.h"
#include "server/tournament/TournamentState.h"

namespace practice {

inline constexpr int lowestTournamentLevel = 22;

bool isPlayer(int captain);
// Those of other servers follow from their numbers.
CaptainState captainOf(const RealmState& realm, int id);
CaptainState captainOf(const PlayerState& player); // as he is now
int headSidOf(const RealmState& realm, int captain);
// An opponent for a player: nearly as good, or a little better
int captainNear(int level, int number);
int finalistOf(const CupState& cup, int seat);
int powerOf(int captain); // of another server

void fight(const RealmState& realm, PairingState& pairing);
// One of the two battles, as the game reads it: where the first one attacks, or where he is attacked
void writeBattle(const RealmState& realm, const PairingState& pairing, bool isAttack, client::IoBuffer& buffer);

// What he has of the tournament that is on
const TournamentState& tournamentOf(const PlayerState& player);
TournamentState& tournamentOf(PlayerState& player);

} // namespace practice
