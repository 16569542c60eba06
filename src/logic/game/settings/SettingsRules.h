#pragma once

#include <vector>

struct HeadSettingSceneRules {
    static inline std::vector<int> frameSids; // frames for portraits that every player can get; some need a VIP level or the month card
    static inline int defaultSid = 51001;
};
