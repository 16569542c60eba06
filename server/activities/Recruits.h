#pragma once

#include <array>
#include <map>
#include <set>

namespace practice {

struct Area;
extern const Area recruitsArea;

// What a newcomer has taken of what his first seven days offer. Days count from 0.
struct RecruitsState {
    int firstDay = 0; // since 1970
    std::set<int> freeAwards;
    std::set<int> vipAwards;
    std::set<int> tasks; // 10 * day + task
    std::set<int> bought;
    std::map<int, int> results; // by day: what had been done when the tasks ended
    std::map<int, int> told; // by day: how far its tasks were when the game last heard of them
};

inline constexpr std::array halfPriceProps { 2018, 2045, 2022, 2042, 2021, 2019, 2052 }; // by day
int halfPriceOf(int prop); // in gems

} // namespace practice
