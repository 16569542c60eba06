/*
 * Keeps the escort limits and costs as values shared by the whole program; the list of gem costs
 * starts empty, so check its size before indexing.
 */
#pragma once

#include <vector>

// Rules for escorts, from the static data
struct ChargeDartRules {
    static inline int chargeDartLimitCount = 5;
    static inline int plunderLimitCount = 5;
    static inline int freeFlushGoodsTypeCount = 1;
    static inline int flushGoodsTypeGemCost = 20;
    static inline int chargeDartLvLimit = 30;
    static inline std::vector<int> highTypeGemCostArray;
};
