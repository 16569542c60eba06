#pragma once

#include "server/Records.h"

#include <map>
#include <vector>

namespace practice {

struct Area;
extern const Area ladderArea;

struct LadderOpponentState {
    int id = 0; // a captain's
    bool isBeaten = false;
};

// What a player has of the ladder on which captains of all servers fight
struct LadderState {
    int points = 0;
    int tokens = 0;
    std::vector<FleetState> fleets; // that fight for him, as he has saved them
    std::vector<FleetState> strongest; // that fight as long as he hasn't, as he was told
    std::vector<LadderOpponentState> opponents;
    int draws = 0; // of opponents
    int day = 0; // that the following belong to
    int fights = 0;
    int boughtFights = 0;
    int refreshes = 0; // of the opponents
    std::map<int, int> bought; // numbers by prop

    // What the game wasn't told yet
    bool hasNews = false;
    bool hasNewOpponents = false;
    bool hasNewGoods = false;
};

// What the shop sells for tokens
struct LadderGood {
    int sid = 0;
    int most = 1;
    int price() const; // in tokens
};
const std::vector<LadderGood>& ladderGoods(int day);

} // namespace practice
