#pragma once

#include "server/welfare/WelfareState.h"

#include <array>
#include <cstdint>
#include <set>
#include <vector>

namespace practice {

class PlayerState;

// The prizes of two draws, in the order in which the game's wheel shows them. An item with sid 0 stands for gems.
extern const std::vector<Prize> luckPrizes, luckyPrizes;
inline constexpr int captainsWheelFrom = 18; // the player's level from which on he has a wheel of his own
inline constexpr int luckPrice = 30, luckyPrice = 60;
// What a player gets for a chart whose nine pieces he has all collected
extern const char* const pictureReward;
inline constexpr int pieces = 9, piecePrice = 60, onePiecePrice = 20, tenPiecesPrice = 180;

// A number of spent gems and the reward for it. A stage without a reward has a wheel.
struct SpendingStage {
    int gems;
    const char* reward = nullptr;
};
extern const std::vector<SpendingStage> spendingStages;
extern const std::vector<Prize> lastWheelPrizes; // prizes of the last stage's wheel; the other stages' wheels have `luckPrizes`

// The rewards that can lie under the six cards, each only once in a deal
extern const std::vector<const char*> cardPrizes;
inline constexpr int cardPrice = 40;

// The reward on each kind of square of the dice board, and the rewards that a place of the chart can hide
extern const std::vector<const char*> squareFinds, chartFinds;

struct LotteryState {
    using Owner = PlayerState;
    // A player's draws from a wheel that multiplies what a draw costs
    struct Wheel {
        int round = -1;
        int drawn = 0;
    };

    struct Spending {
        int round = -1;
        std::int64_t spentBefore = 0; // gems that the player had ever spent when the round began
        std::int64_t spent = -1; // gems spent in this round, kept as its last minute begins, in which players can only claim; -1 before
        std::set<int> claimed; // indices of the stages whose reward the player has taken
        int told = 0; // how many stages of spent gems the player had reached when the game was last told
    };

    struct Cards {
        int round = -1;
        bool isDealt = false; // the cards lie face down, and the player can turn them over
        std::vector<int> prizes; // index of each card's prize in `cardPrizes`
        std::vector<int> drawn; // cards that the player has turned over, in this order, counted from 1
        int refreshes = 0;
    };

    // A player's way across the dice board or the chart
    struct Board {
        int round = -1;
        int place = 0;
        int used = 0; // how often the player has thrown the die or searched the chart in this round
    };

    int day = 0; // the day to which luckDraws and luckyDraws belong
    int luckDraws = 0;
    int luckyDraws = 0;
    bool lowWaits = false; // the nine boxes of the low draw are dealt, and the player may open one
    bool highWaits = false;
    int mark = 100; // step of the lottery's tutorial; 100 once it is over
    Wheel own;
    Wheel common;
    Spending spending;
    Cards cards;
    Board dice;
    Board chart;
    int pictureWeek = 0;
    bool hasFreePiece = true;
    std::array<int, pieces> picture {};
};

} // namespace practice
