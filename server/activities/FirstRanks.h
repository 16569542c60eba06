#pragma once

#include "server/activities/Week.h"

#include <map>
#include <set>

namespace practice {

class PlayerState;

// For a week at a time, players are ranked by power, by stars of the campaign, and by honour.
struct FirstRanksState {
    using Owner = PlayerState;
    Week week;
    std::map<int, int> results; // the player's value in each ranking as the week ended, by the ranking's id
    std::set<int> taken; // ids of the rankings whose prize the player has taken
};

} // namespace practice
