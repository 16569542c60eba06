#pragma once

#include "server/shop/ShopOffers.h"

#include <array>

namespace practice {

struct Area;
extern const Area treasureIslandArea;

// How a player swims around the treasure island, in one round of it
struct TreasureIslandState {
    static constexpr int notThere = -1;

    int round = -1;
    int cell = 0; // from 0, as the board of the data has them
    int laps = 0;
    int lapAt = 0; // when he finished the last one
    int dice = 0;
    int goldDice = 0;
    int wishes = 0;
    int boughtBefore = 0; // gems, when the round began
    int spentBefore = 0;
    int diceForGems = 0; // that he has had so far
    bool playsHands = false; // until he wins, or throws again
    int market = notThere; // what it sells, until he buys or throws again

    // What the game was last told
    int told = -1; // gems bought and spent
    int place = notThere; // once it has asked
};

struct IslandPrizesState {
    int paid = -1; // the last round whose places have had their prizes
};

// What the market sells, by turns
inline constexpr std::array<std::array<Good, 3>, 3> islandGoods { {
    { { { 2018, 5 }, { 2021, 10 }, { 4002, 1 } } },
    { { { 2022, 3 }, { 2041, 5 }, { 2051, 5 } } },
    { { { 2009, 10 }, { 2045, 2 }, { 4001, 5 } } },
} };

} // namespace practice
