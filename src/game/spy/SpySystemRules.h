#pragma once

#include <string>
#include <vector>

// Tables of the static data. The spy system inherits them.
struct SpySystemRules {
    static inline int spyMaxEnergy = 0;
    static inline std::vector<int> spyTotalSidArray; // spies in the order in which they are unlocked
    static inline std::vector<int> spyLvUpNeedExpArray; // by level, from 0
    static inline int spyBasicGainExp = 0;

    // By rank, from 1
    static inline std::vector<int> spyRankNeedLevel; // where it ends
    static inline std::vector<int> spyRankNeedEquipLevel; // what all equipment must have for the next one
    static inline std::vector<std::string> spyRankUnlockSkillName; // keys

    static inline std::vector<int> spyEquipLvUpNeedMaterial; // by level, from 0
    static inline std::vector<int> spyEquipChageColorLv; // from which level on it has the next colour

    // Bought experience: by how often it has been bought, and how often that can be, by VIP level
    static inline std::vector<int> spyAddPriceArray;
    static inline std::vector<int> spyAddExpArray;
    static inline std::vector<int> spyVipSpeedUpBuyCount;

    // Skills that can replace one of that colour
    static inline std::vector<int> spyPurpleSkillArray;
    static inline std::vector<int> spyOrangeSkillArray;
    static inline std::vector<int> spyRedSkillArray;
    static inline int spyResetTrainingCost = 0; // in gems
};
