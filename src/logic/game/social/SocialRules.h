#pragma once

#include <vector>

struct GiveGiftSceneRules {
    static inline std::vector<int> giveGiftArray; // sids and prices in turn of what players can give each other for honour coins
};

struct TittleSystemRules {
    static inline std::vector<int> showTittleSidArray; // sids in the order in which the titles' screen lists them
};
