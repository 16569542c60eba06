#pragma once

#include <vector>

// Tables of the static data, by level from 1. The player's record of the event inherits them.
struct ShipOfWarRules {
    static inline std::vector<int> attributeLvUpCostArray; // in the event's gold, the same for all attributes
    static inline std::vector<int> clickDamageArray;
    static inline std::vector<int> clickCriticalChanceArray; // percent, as the next two
    static inline std::vector<int> clickCriticalDamageArray;
    static inline std::vector<int> clickGoldArray;
    static inline std::vector<int> coinDropNeedNumArray; // gold for each coin that falls, by the ship's level

    // Of the things that can be bought for a challenge: auto tap, double tap, critical chance and damage
    static inline std::vector<int> propBuffValueArray;
    static inline std::vector<int> propBuffCostArray; // in gems
};
