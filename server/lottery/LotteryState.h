#pragma once

#include "server/welfare/WelfareState.h"

#include <array>
#include <vector>

namespace practice {

struct Area;
extern const Area lotteryArea;

// What a wheel shows, in its order, and what else can be won. A sid of 0 stands for gems.
extern const std::vector<Prize> luckPrizes, luckyPrizes;
inline constexpr int luckPrice = 30, luckyPrice = 60;
// For a whole picture, and what its pieces cost
extern const char* const pictureReward;
inline constexpr int pieces = 9, piecePrice = 60, onePiecePrice = 20, tenPiecesPrice = 180;

struct LotteryState {
    // Draws from a wheel whose prizes are the price of a draw, many times or almost
    struct Wheel {
        int round = -1;
        int drawn = 0;
    };

    int day = 0; // that these two belong to
    int luckDraws = 0;
    int luckyDraws = 0;
    bool lowWaits = false; // nine boxes are there, one of which he may open
    bool highWaits = false;
    int mark = 100; // of the tutorial; as PlayerState::tutorialEnd
    Wheel own;
    Wheel common;
    int pictureWeek = 0;
    bool hasFreePiece = true;
    std::array<int, pieces> picture {};
};

} // namespace practice
