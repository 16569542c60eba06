#pragma once

#include "server/shop/ShopOffers.h"

#include <array>

namespace practice {

class PlayerState;
class RealmState;

struct TreasureIslandState {
    using Owner = PlayerState;
    static constexpr int notThere = -1;

    int round = -1;
    int cell = 0; // index of the player's square on the board of the static data
    int laps = 0;
    int lapAt = 0; // when the player finished his last lap
    int dice = 0;
    int goldDice = 0;
    int wishes = 0;
    int boughtBefore = 0; // gems that the player had ever bought when the round began
    int spentBefore = 0;
    int diceForGems = 0; // dice that the player has got in this round for buying and spending gems
    bool playsHands = false; // the player plays rock, paper, scissors with the islander until he wins, or throws the dice again
    int market = notThere; // index of the row of goods that the market offers, until the player buys something or throws again

    // sum of the gems bought and spent in this round, as the game was last told
    int told = -1;
    int place = notThere; // the player's rank as the game was last told; `notThere` until the game asks for the board
};

struct IslandPrizesState {
    using Owner = RealmState;
    int paid = -1; // number of the last round whose prizes have been given
};

// The goods of the island's market; each visit finds one of the three rows.
inline constexpr std::array<std::array<Good, 3>, 3> islandGoods { {
    { { { 2018, 5 }, { 2021, 10 }, { 4002, 1 } } },
    { { { 2022, 3 }, { 2041, 5 }, { 2051, 5 } } },
    { { { 2009, 10 }, { 2045, 2 }, { 4001, 5 } } },
} };

} // namespace practice
