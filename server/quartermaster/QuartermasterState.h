#pragma once

#include <set>

namespace practice {

class PlayerState;

// What one player has bought in two shops whose goods change every few hours, and what his game knows of them
struct QuartermasterState {
    using Owner = PlayerState;
    int period = 0; // number of the period of a few hours to which `bought` belongs
    std::set<int> bought; // sids of the goods that the player has bought; negative for those that cost honour
    bool isOpen = false; // whether the shops are open, as the game was last told
    bool hasOpened = false; // the shops have opened, and the game hasn't been told yet
    bool hasNewGoods = false; // the goods have changed, and the game hasn't been told yet
};

} // namespace practice
