#pragma once

#include "server/activities/Week.h"

#include <set>

namespace practice {

struct Area;
class PlayerState;
extern const Area seaDaysArea;

// On which days of the week the player has been aboard, and what he has taken for it.
struct SeaDaysState {
    Week week;
    std::set<int> aboard;
    std::set<int> taken;
    int boughtBack = 0; // days that he had missed
};

// What each day brings
inline constexpr const char* seaDayAwards[Week::days] { "5,10000:8,2018,1", "7,10:8,2021,2", "1,20000:2,20000", "8,2051,1:8,2045,1",
    "7,15:8,2041,2", "3,20000:8,2018,2", "7,50:8,2022,2:8,4002,1" };
// One price for all that he has missed, by the best of them. It rises with each that he buys.
int priceOfMissedDay(const PlayerState& player);

} // namespace practice
