#pragma once

#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/escort/EscortState.h"

namespace practice {

// The result of an attack on a convoy. If the attacker wins, the loot is also in his report.
struct Raid {
    bool isWon = false;
    std::vector<RewardState> loot;
};
Raid raid(PlayerState& attacker, const std::vector<FleetState>& fleets, ConvoyRunState& run, int now);

// Tells everybody of the convoy if it sails with the best type of ship.
void announce(const PlayerState& owner, const ConvoyRunState& run);

// Returns ids of convoys whose owners have about the player's level, and more power than he if `areStronger`, else not. If
// there are fewer than `fewest`, the server's own players send out some at once.
std::vector<int> convoysOfEquals(RealmState& realm, const PlayerState& player, bool areStronger, std::size_t fewest, int now);

// Lets the server's own players send out convoys and attack those of others.
void liveOnTheRoute(RealmState& realm, int now);
int nextOnTheRoute(const RealmState& realm);

} // namespace practice
