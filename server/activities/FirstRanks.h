#pragma once

#include "server/activities/Week.h"

#include <map>
#include <set>

namespace practice {

struct Area;
extern const Area firstRanksArea;

// A week in which a new server finds its first ones: by power, by stars of the campaign, and by honour.
struct FirstRanksState {
    Week week;
    std::map<int, int> results; // by promotion: what he had as it ended
    std::set<int> taken; // promotions whose prize he has
};

} // namespace practice
