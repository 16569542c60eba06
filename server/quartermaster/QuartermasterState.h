#pragma once

#include <set>

namespace practice {

struct Area;
extern const Area quartermasterArea;

// Two shops whose goods change every few hours. Each player can buy each good once.
struct QuartermasterState {
    int period = 0; // of these goods
    std::set<int> bought; // sids; those for honour are remembered below zero
    bool isOpen = false; // as the game was told
    bool hasOpened = false; // what it wasn't told yet
    bool hasNewGoods = false; // likewise
};

} // namespace practice
