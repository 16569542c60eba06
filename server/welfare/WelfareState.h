#pragma once

#include "server/Records.h"

#include <map>
#include <vector>

namespace practice {

struct Area;
extern const Area welfareArea;

// A gift that is gone once its time is over
struct LimitedAwardState {
    int id = 0;
    int sid = 0;
    int endsAt = 0;
};

// What each day brings a player, and what of it he has taken.
struct WelfareState {
    int day = 0; // that the following belong to
    bool hasLoginAward = true; // today's waits
    int loginAward = 0; // its place in the row of days
    std::map<int, int> before; // by task: how often it had been done when the day began
    std::map<int, int> done; // by task, as the game was last told
    int boxes = 0; // a bit for each that was opened
    int freeDraws = 0;
    int nextFreeDraw = 0;
    int lowDraws = 0; // for gems
    int highDraws = 0;
    bool hasMeal = false; // the galley has served energy
    int meal = 0; // the last one that it has served
    std::vector<LimitedAwardState> limited;
    int lastLimited = 0;

    // What the game wasn't told yet
    bool hasNewMeal = false;
    bool hasNewLimited = false;
};

// What a draw can bring, and how often: of all entries' weights together
struct Prize {
    int weight;
    const char* reward;
};
extern const std::vector<Prize> lowPrizes, highPrizes; // a free draw is a low one
std::vector<RewardState> drawFrom(const std::vector<Prize>& prizes);
inline constexpr int lowDrawPrice = 10, highDrawPrice = 50;

} // namespace practice
