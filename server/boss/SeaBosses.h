#pragma once

// Sea bosses, which all players of a game server fight together. They lie on open water near the players' homes, and move.
// Only a game server with invented players has them.

#include "server/Records.h"

#include <map>
#include <vector>

namespace practice {

class Battle;
struct BattleSide;
class PlayerState;
class RealmState;

struct SeaBossState {
    bool isAtSea() const { return cell >= 0; }

    int sid = 0; // sid of the boss's island in the static data
    int cell = -1;
    int comings = 0;
    int protectedUntil = 0; // when the boss can be attacked; 0 if it can be already
    int changesAt = 0; // when the boss leaves the sea, or comes back
    std::vector<int> ships; // how many ships are left, in the order of the static data's troops
    std::map<int, int> sunk; // sunk ships by the player's id
};

struct SeaBossesState {
    using Owner = RealmState;
    std::vector<SeaBossState> all;
    std::map<int, int> restsUntil; // by the player's id: when he may attack a sea boss again
};

// Returns null if no boss lies on the cell.
SeaBossState* bossOn(RealmState& realm, int cell);
// Returns the sid of what lies on a cell where no player lives: a boss, or else the usual island.
int wildIslandOn(RealmState& realm, int cell);
// Writes a cell where no player lives, as the game reads it.
void writeWildIsland(client::IoBuffer& buffer, RealmState& realm, int cell);
// Refuses an attack if the boss is protected, or if the player's crews still rest.
void checkAttack(const SeaBossState& boss, const PlayerState& player);
// Lets a player's crews rest after a fleet has sailed against a sea boss.
void restFromBosses(const PlayerState& player);
BattleSide sideOf(const SeaBossState& boss);
// Takes the ships that the battle has sunk from the boss. Returns the bounty that the attacker has got for them.
std::vector<RewardState> takeBlow(SeaBossState& boss, PlayerState& attacker, const Battle& battle, int now);

} // namespace practice
