#pragma once

#include <vector>

struct GiveGiftSceneRules {
    static inline std::vector<int> giveGiftArray; // what can be given for honour
};

struct TittleSystemRules {
    static inline std::vector<int> showTittleSidArray; // as the titles' screen lists them
};
