#pragma once

#include <vector>

// The ship of war's tables of the static data. The_ship_of_war_player inherits them.
struct ShipOfWarRules {
    static inline std::vector<int> attributeLvUpCostArray; // an attribute's price by level, in the activity's gold
    static inline std::vector<int> clickDamageArray;
    static inline std::vector<int> clickCriticalChanceArray; // percent by the attribute's level, as in the next two lists
    static inline std::vector<int> clickCriticalDamageArray;
    static inline std::vector<int> clickGoldArray;
    static inline std::vector<int> coinDropNeedNumArray; // gold for which another coin falls, by the ship's level

    // The effect of each thing that a player can buy for a challenge: auto tap, double tap, critical chance and critical damage
    static inline std::vector<int> propBuffValueArray;
    static inline std::vector<int> propBuffCostArray; // prices of the things that can be bought for a challenge, in gems
};
