#pragma once

#include <vector>

struct HeadSettingSceneRules {
    static inline std::vector<int> frameSids; // frames for portraits that every player may use
    static inline int defaultSid = 51001;
};
