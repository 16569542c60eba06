#pragma once

#include "server/activities/Week.h"

#include <cstdint>
#include <map>
#include <set>

namespace practice {

class PlayerState;

// Buying gems brings rewards within a week. Players also get back a share of the gems that they spent on a day.
struct GemDaysState {
    using Owner = PlayerState;
    std::int64_t bought = 0; // gems that the player has ever bought
    std::int64_t spent = 0;
    static constexpr int spentByVeterans = 1100; // gems that a veteran has already spent on the day when he first sees the offer

    Week week;
    std::int64_t boughtBefore = 0; // gems that the player had bought before the week began
    std::set<int> steps; // numbers of the steps whose reward for bought gems the player has taken
    std::set<int> days; // days since `week` began on which the player has bought gems; 0 is the first day
    std::set<int> dayAwards; // rewards for days with bought gems that the player has taken; 0 is the first reward

    int day = 0; // today, in days since 1970
    std::int64_t spentBefore = 0; // gems that the player had spent before today
    std::map<int, int> shares; // gems spent on earlier days whose share the player hasn't taken yet, by day since 1970

    // number of bought gems that the game was last told
    std::int64_t toldBought = 0;
    std::int64_t toldSpent = 0;
    int newStep = 0; // the step whose reward was just taken, until the game is told; 0: none
};

} // namespace practice
