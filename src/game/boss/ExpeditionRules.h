#pragma once

#include <map>
#include <string>
#include <vector>

// Tables of the static data. Each manager inherits its own.

struct ChargeDartRules {
    static inline int chargeDartLimitCount = 5;
    static inline int plunderLimitCount = 5;
    static inline int freeFlushGoodsTypeCount = 1;
    static inline int flushGoodsTypeGemCost = 20;
    static inline int chargeDartLvLimit = 30;
    static inline std::vector<int> highTypeGemCostArray;
};

struct GreatChannelRules {
    static inline int greatChannelLvLimit = 0;
    static inline std::vector<int> pointDegreeArray;
    static inline std::vector<int> pointLimitLevelArray;
    static inline std::map<int, std::string> greatChapterDic; // a point's sid and its chapter's name
};
