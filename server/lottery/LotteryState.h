#pragma once

#include "server/welfare/WelfareState.h"

#include <array>
#include <cstdint>
#include <set>
#include <vector>

namespace practice {

struct Area;
extern const Area lotteryArea;

// What a wheel shows, in its order, and what else can be won. A sid of 0 stands for gems.
extern const std::vector<Prize> luckPrizes, luckyPrizes;
inline constexpr int captainsWheelFrom = 18; // level
inline constexpr int luckPrice = 30, luckyPrice = 60;
// For a whole picture, and what its pieces cost
extern const char* const pictureReward;
inline constexpr int pieces = 9, piecePrice = 60, onePiecePrice = 20, tenPiecesPrice = 180;

// So many gems spent, and what they bring. Without a reward it is a wheel.
struct SpendingStage {
    int gems;
    const char* reward = nullptr;
};
extern const std::vector<SpendingStage> spendingStages;
extern const std::vector<Prize> lastWheelPrizes; // all other wheels have those of the lucky draw

// What six cards can hide, each but once in a deal, and what it costs to turn one over
extern const std::vector<const char*> cardPrizes;
inline constexpr int cardPrice = 40;

// What each kind of square on the dice board has, one reward each, and what can lie at a place of the chart
extern const std::vector<const char*> squareFinds, chartFinds;

struct LotteryState {
    // Draws from a wheel whose prizes are the price of a draw, many times or almost
    struct Wheel {
        int round = -1;
        int drawn = 0;
    };

    struct Spending {
        int round = -1;
        std::int64_t spentBefore = 0; // gems, ever
        std::int64_t spent = -1; // once the rest of the round is for claims only
        std::set<int> claimed; // places of the stages
        int told = 0; // how many stages the game knows to be reached
    };

    struct Cards {
        int round = -1;
        bool isDealt = false; // the prizes lie face down
        std::vector<int> prizes; // by position, as places in the list of all
        std::vector<int> drawn; // positions, from 1, in their order
        int refreshes = 0;
    };

    // A way across a board
    struct Board {
        int round = -1;
        int place = 0;
        int used = 0; // throws or draws
    };

    int day = 0; // that these two belong to
    int luckDraws = 0;
    int luckyDraws = 0;
    bool lowWaits = false; // nine boxes are there, one of which he may open
    bool highWaits = false;
    int mark = 100; // of the tutorial; as PlayerState::tutorialEnd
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
