#pragma once

#include <vector>

// Tables of the static data. The challenge inherits them.
struct CrossServerChallengeRules {
    static inline int flushChallengerListGemCost = 20;
    static inline int freeFlushChallengerListCount = 5;
    static inline int freeChallengeCount = 9;
    static inline std::vector<int> addChallengeCountGemCostArray;
    static inline int challengeLevelLimit = 50;
};
