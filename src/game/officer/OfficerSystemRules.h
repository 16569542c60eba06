#pragma once

#include <string>
#include <vector>

// Tables of the static data. The officer system inherits them.
struct OfficerSystemRules {
    // What officers raise, in the order of their own tables
    static inline std::vector<std::string> attributeNameArray; // keys
    static inline std::vector<std::string> attributeIconImgNameArray;

    static inline std::vector<int> expLimitArray; // of the pool, by the player's level
    static inline int gemCost = 0; // of compiling a book
    static inline int challengeLimitCount = 0;
    static inline int officerAwakeNeedRank = 0;

    // The officers of the field guide and those of the awakening's show, by quality
    static inline std::vector<int> rarity1Array;
    static inline std::vector<int> rarity2Array;
    static inline std::vector<int> rarity3Array;
    static inline std::vector<int> rarity4Array;
    static inline std::vector<int> awakeGers1Array;
    static inline std::vector<int> awakeGers2Array;
    static inline std::vector<int> awakeGers3Array;
    static inline std::vector<int> awakeGers4Array;

    // Super chips, and the mines of their materials
    static inline int officerEquipMentMaxLv = 0;
    static inline int officerMaterialBagMaxNum = 0;
    static inline std::vector<int> openOfficerMinesArray;
    static inline int officerMineMinTime = 0; // seconds until a dig brings something
    static inline int officerMineDigMaxTime = 0; // and until it is over
    static inline std::vector<int> mineDigVIPCountArray; // deep digs by VIP level
    static inline std::vector<int> mineDigGemCostArray; // by how many have been made
    static inline std::vector<int> mineDigTimeArray; // the seconds that they save
};
