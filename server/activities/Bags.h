#pragma once

#include "server/Records.h"

#include <map>
#include <vector>

namespace practice {

struct Area;
extern const Area bagsArea;

// Cheap bags, of which each player can have a few
struct Bag {
    int sid;
    const char* name;
    const char* text;
    const char* content;
    int most;
    int endsEarlier; // than the round, in seconds
};
extern const std::vector<Bag> bagsOnSale;
int priceOf(const Bag& bag);

struct BagsState {
    int round = -1;
    std::map<int, int> bought; // numbers by sid
};

} // namespace practice
