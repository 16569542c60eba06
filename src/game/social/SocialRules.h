#pragma once

#include <vector>

struct GiveGiftSceneRules {
    // Sids and prices in turn of what players can give each other for honour coins.
    static inline std::vector<int> giveGiftArray;
};

struct TittleSystemRules {
    static inline std::vector<int> showTittleSidArray; // sids in the order in which the titles' screen lists them
};
