#pragma once

#include "server/Records.h"

#include <map>
#include <vector>

namespace practice {

class PlayerState;

// A cheap bag of things, of which each player can buy a few in a round
struct Bag {
    int sid;
    const char* name;
    const char* text;
    const char* content;
    int most;
    int endsEarlier; // seconds by which the bag's sale ends before the round does
};
extern const std::vector<Bag> bagsOnSale;
int priceOf(const Bag& bag);

struct BagsState {
    using Owner = PlayerState;
    int round = -1;
    std::map<int, int> bought; // how many of each bag the player has bought in this round, by its sid
};

} // namespace practice
