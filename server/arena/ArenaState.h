#pragma once

#include "server/Records.h"

#include <vector>

namespace practice {

struct Area;
class PlayerState;
extern const Area arenaArea;

// What a player has of the arena
struct ArenaState {
    std::vector<FleetState> fleets; // that stand for him there
    int day = 0; // that the next two belong to
    int fights = 0;
    bool isAwardTaken = false;
    int awardRank = 0; // whose reward waits, as the game was last told; 0: none
    int waitsUntil = 0; // before he may fight again
    bool hasNewDay = false; // which the game wasn't told yet
};

// Somebody of the server's own who wants his place back
struct RematchState {
    int player = 0;
    int rival = 0;
    int at = 0;
};

// The ranking of a game server, by the players' ids, with the first one first
struct ArenaRankingState {
    std::vector<int> places;
    std::vector<int> yesterday; // as they were at midnight
    int day = 0;
    std::vector<RematchState> rematches;
};

// What a place brings at midnight
std::vector<RewardState> arenaRewards(int rank);

} // namespace practice
