#pragma once

#include "server/Records.h"

#include <map>
#include <vector>

namespace practice {

class PlayerState;

// A gift that a player can only take until its time is over
struct LimitedAwardState {
    int id = 0;
    int sid = 0;
    int endsAt = 0;
};

// What the current day offers a player, and what he has taken of it
struct WelfareState {
    using Owner = PlayerState;
    int day = 0; // the day to which the other members belong
    bool hasLoginAward = true; // the player hasn't taken today's reward for his login yet
    int loginAward = 0; // index of today's reward in the list of login rewards
    std::map<int, int> before; // how often the player had ever done each daily task when the day began, by task
    std::map<int, int> done; // how often the player has done each task today, as the game was last told, by task
    int boxes = 0; // the boxes that the player has opened today, a bit for each
    int freeDraws = 0;
    int nextFreeDraw = 0;
    int lowDraws = 0; // draws that the player has paid for with gems today
    int highDraws = 0;
    bool hasMeal = false; // the galley has served energy that the player hasn't taken yet
    int meal = 0; // number of the last meal that the galley has served
    std::vector<LimitedAwardState> limited;
    int lastLimited = 0;

    // News that the game hasn't been told yet
    bool hasNewMeal = false;
    bool hasNewLimited = false;
};

// A prize of a draw. Its chance is its weight's share in the weights of all prizes.
struct Prize {
    int weight;
    const char* reward;
};
extern const std::vector<Prize> lowPrizes, highPrizes; // free and cheap draws bring low prizes
std::vector<RewardState> drawFrom(const std::vector<Prize>& prizes);

} // namespace practice
