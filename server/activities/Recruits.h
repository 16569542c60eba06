#pragma once

#include <array>
#include <map>
#include <set>

namespace practice {

class PlayerState;

// Newcomers are offered gifts, tasks and bargains in their first seven days, which count from 0. This is what a player has
// taken.
struct RecruitsState {
    using Owner = PlayerState;
    int firstDay = 0; // the player's first day, in days since 1970
    std::set<int> freeAwards;
    std::set<int> vipAwards;
    std::set<int> tasks; // tasks whose reward the player has taken, as 10 * day + task
    std::set<int> bought;
    std::map<int, int> results; // how often the player had done each day's task when the tasks ended, by day
    std::map<int, int> told; // progress of each day's tasks as the game was last told, by day
};

// Sids of the items at half their price, one for each day of a newcomer's first week
inline constexpr std::array halfPriceProps { 2018, 2045, 2022, 2042, 2021, 2019, 2052 };
int halfPriceOf(int prop); // half of the item's usual price, in gems

} // namespace practice
