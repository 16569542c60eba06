#pragma once

// How convoys sail, and what happens to them on the way.

#include "server/RealmState.h"

namespace practice {

// Its fleets fight with those of the attacker. Whoever wins takes his loot, which is in his report.
struct Raid {
    bool isWon = false;
    std::vector<RewardState> loot;
};
Raid raid(PlayerState& attacker, const std::vector<FleetState>& fleets, ConvoyRunState& run, int now);

// Everybody hears of the best ships.
void announce(const PlayerState& owner, const ConvoyRunState& run);

// Whose owners have about the player's level, and are stronger than he, or not. Where there are too few, some set out at once.
std::vector<int> convoysOfEquals(RealmState& realm, const PlayerState& player, bool areStronger, std::size_t fewest, int now);

// The server's own players always have some under way.
void liveOnTheRoute(RealmState& realm, int now);
int nextOnTheRoute(const RealmState& realm);

} // namespace practice
