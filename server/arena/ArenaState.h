#pragma once

#include "server/Records.h"

#include <string>
#include <vector>

namespace practice {

class RealmState;
class PlayerState;

struct ArenaState {
    using Owner = PlayerState;
    std::vector<FleetState> fleets;
    int day = 0; // the day for which fights and isAwardTaken count
    int fights = 0;
    bool isAwardTaken = false;
    // The rank whose reward the player can claim, as the game was told last; 0 if there is none.
    int awardRank = 0;
    int waitsUntil = 0; // until when the player has to wait for his next fight
    bool hasNewDay = false; // whether a new day has begun that the game wasn't told about
    std::string champion; // who held the first place when the game was last told
};

// An invented player who has lost his place and will fight the winner for it
struct RematchState {
    int player = 0;
    int rival = 0;
    int at = 0;
};

// The arena's ranking of a game server: players' ids, the first rank first
struct ArenaRankingState {
    using Owner = RealmState;
    std::vector<int> places;
    std::vector<int> yesterday; // the ranking at midnight
    int day = 0;
    std::vector<RematchState> rematches;
};

// The rewards for a rank at midnight
std::vector<RewardState> arenaRewards(int rank);

// The player on the first place, or nullptr while nobody is in the ranking
const PlayerState* championOf(const RealmState& realm);

} // namespace practice
