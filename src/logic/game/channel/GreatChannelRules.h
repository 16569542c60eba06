#pragma once

#include <map>
#include <string>
#include <vector>

// Tables of the static data, for the great channel
struct GreatChannelRules {
    static inline int greatChannelLvLimit = 0;
    static inline std::vector<int> pointDegreeArray;
    static inline std::vector<int> pointLimitLevelArray;
    static inline std::map<int, std::string> greatChapterDic; // text key of the chapter's name, by the sid of each of its points
};
