#pragma once

// Bosses at sea, which all players of a game server fight together. They lie on open water, and move. Where there
// are strangers, three lie near the players' homes.

#include "server/Records.h"

#include <map>
#include <vector>

namespace practice {

struct Area;
class Battle;
struct BattleSide;
class PlayerState;
class RealmState;
extern const Area seaBossesArea;

struct SeaBossState {
    bool isAtSea() const { return cell >= 0; }

    int sid = 0; // a template
    int cell = -1;
    int comings = 0;
    int protectedUntil = 0; // from when it can be attacked
    int changesAt = 0; // when it goes or comes
    std::vector<int> ships; // that are left, in the order of the template's troops
    std::map<int, int> sunk; // by player
};

struct SeaBossesState {
    std::vector<SeaBossState> all;
    std::map<int, int> restsUntil; // before a player may attack one again
};

// Null where none lies
SeaBossState* bossOn(RealmState& realm, int cell);
// What lies where nobody lives: a boss, or else what always does
int wildIslandOn(RealmState& realm, int cell);
// As the game reads it
void writeWildIsland(client::IoBuffer& buffer, RealmState& realm, int cell);
// Refuses what can't be attacked now.
void checkAttack(const SeaBossState& boss, const PlayerState& player);
// Once a fleet has sailed
void restFromBosses(const PlayerState& player);
BattleSide sideOf(const SeaBossState& boss);
// Returns what the ships bring that it has lost.
std::vector<RewardState> takeBlow(SeaBossState& boss, PlayerState& attacker, const Battle& battle, int now);

} // namespace practice
