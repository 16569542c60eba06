#pragma once

#include "server/activities/Week.h"

#include <set>

namespace practice {

class PlayerState;

// The days of the week on which a player has been aboard, and those whose reward he has taken
struct SeaDaysState {
    using Owner = PlayerState;
    Week week;
    std::set<int> aboard;
    std::set<int> taken;
    int boughtBack = 0;
};

inline constexpr const char* seaDayAwards[Week::days] { "5,10000:8,2018,1", "7,10:8,2021,2", "1,20000:2,20000", "8,2051,1:8,2045,1",
    "7,15:8,2041,2", "3,20000:8,2018,2", "7,50:8,2022,2:8,4002,1" };
// The price for the reward of any missed day, in gems. The best missed reward decides, and each purchase makes the next one
// dearer.
int priceOfMissedDay(const PlayerState& player);

} // namespace practice
