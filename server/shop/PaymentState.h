#pragma once

#include <set>

namespace practice {

class PlayerState;

// What a player has bought in his device's store
struct PaymentState {
    using Owner = PlayerState;
    std::set<int> creditedOrders; // serials of the store's orders that have brought their gems
    int firstGems = 0; // how many gems the player's first purchase has brought
    bool hasFirstRewards = false; // some rewards for the first purchase wait for the player
    int firstRewardsTaken = 0; // a bit for each reward for the first purchase that the player has taken
};

} // namespace practice
