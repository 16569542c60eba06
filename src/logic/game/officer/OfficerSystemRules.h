#pragma once

#include <string>
#include <vector>

// Tables of the static data, which OfficerSystem inherits
struct OfficerSystemRules {
    // The attributes that officers raise: texts' keys and pictures, in the same order
    static inline std::vector<std::string> attributeNameArray;
    static inline std::vector<std::string> attributeIconImgNameArray;

    static inline std::vector<int> expLimitArray; // how many merits the pool can hold, by the player's level from 1
    static inline int gemCost = 0; // price in gems of a book that an officer writes
    static inline int challengeLimitCount = 0;
    static inline int officerAwakeNeedRank = 0;

    // The sids of the officers in the field guide, by quality. Four more lists hold those who can awaken.
    static inline std::vector<int> rarity1Array;
    static inline std::vector<int> rarity2Array;
    static inline std::vector<int> rarity3Array;
    static inline std::vector<int> rarity4Array;
    static inline std::vector<int> awakeGers1Array;
    static inline std::vector<int> awakeGers2Array;
    static inline std::vector<int> awakeGers3Array;
    static inline std::vector<int> awakeGers4Array;

    static inline int officerEquipMentMaxLv = 0;
    static inline int officerMaterialBagMaxNum = 0;
    static inline std::vector<int> openOfficerMinesArray;
    static inline int officerMineMinTime = 0; // the fewest seconds of digging after which a mine has brought materials
    static inline int officerMineDigMaxTime = 0; // after so many seconds, digging stops until the player collects
    static inline std::vector<int> mineDigVIPCountArray; // how many deep digs a day the player can make, by VIP level
    static inline std::vector<int> mineDigGemCostArray; // price of a deep dig, by how many deep digs the player has made today
    // how many seconds of digging a deep dig is worth, by how many deep digs the player has made today
    static inline std::vector<int> mineDigTimeArray;
};
