#pragma once

#include "server/Records.h"

#include <map>
#include <vector>

namespace practice {

class PlayerState;

struct LadderOpponentState {
    int id = 0; // id of the captain whom the player can fight
    bool isBeaten = false;
};

// What a player has of the ladder on which captains of all servers fight
struct LadderState {
    using Owner = PlayerState;
    int points = 0;
    int tokens = 0;
    std::vector<FleetState> fleets; // the fleet that the player has saved for the ladder's fights
    std::vector<FleetState> strongest; // his strongest fleet when he last opened the ladder; fights if he has saved none
    std::vector<LadderOpponentState> opponents;
    int draws = 0; // how often opponents were drawn
    int day = 0; // the day of the player's fights, refreshes and purchases below
    int fights = 0;
    int boughtFights = 0;
    int refreshes = 0; // how often the player has asked for other opponents
    std::map<int, int> bought; // how many of each prop the player has bought today, by sid

    // What the server still has to push to the player's game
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
