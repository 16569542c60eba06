#pragma once

#include "server/sea/Battle.h"
#include "server/tournament/TournamentState.h"

namespace practice {

inline constexpr int lowestTournamentLevel = 22;

bool isPlayer(int captain);
// The captain with this id. An invented one of another server is made from the id alone.
CaptainState captainOf(const RealmState& realm, int id);
CaptainState captainOf(const PlayerState& player); // a captain with the player's present name, level and power
int headSidOf(const RealmState& realm, int captain);
// The id of an invented opponent whose level is somewhat below the player's, or a little above it
int captainNear(int level, int number);
int finalistOf(const CupState& cup, int seat);
int powerOf(int captain); // power of an invented captain

void fight(const RealmState& realm, PairingState& pairing);
// Writes one of the pairing's two battles: the one in which the first captain attacks, or the one in which he is attacked.
void writeBattle(const RealmState& realm, const PairingState& pairing, bool isAttack, client::IoBuffer& buffer);

// The player's part in the present tournament; empty if he has none
const TournamentState& tournamentOf(const PlayerState& player);
TournamentState& tournamentOf(PlayerState& player);

} // namespace practice
