#pragma once

#include <map>
#include <string>
#include <vector>

// Tables of the static data, for the great channel
struct GreatChannelRules {
    static inline int greatChannelLvLimit = 0;
    static inline std::vector<int> pointDegreeArray;
    static inline std::vector<int> pointLimitLevelArray;
    static inline std::map<int, std::string> greatChapterDic; // name of the chapter that a point belongs to, by the point's sid
};
