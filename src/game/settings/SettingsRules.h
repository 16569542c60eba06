#pragma once

#include <vector>

struct HeadSettingSceneRules {
    static inline std::vector<int> frameSids; // that every player may use
    static inline int defaultSid = 51001;
};
