#pragma once

#include <vector>

// Rules from the static data, which CrossServerChallenge inherits
struct CrossServerChallengeRules {
    static inline int flushChallengerListGemCost = 20;
    static inline int freeFlushChallengerListCount = 5;
    static inline int freeChallengeCount = 9;
    static inline std::vector<int> addChallengeCountGemCostArray;
    static inline int challengeLevelLimit = 50;
};
