#pragma once

#include <string>
#include <vector>

// Tables that the static data has for spies. spySystem inherits them.
struct SpySystemRules {
    static inline int spyMaxEnergy = 0;
    static inline std::vector<int> spyTotalSidArray; // sids of spies, in the order in which they are unlocked
    static inline std::vector<int> spyLvUpNeedExpArray; // experience that a spy needs for the next level, by level from 0
    static inline int spyBasicGainExp = 0;

    static inline std::vector<int> spyRankNeedLevel; // by rank, from 1: the level at which a spy has to be promoted
    // By rank, from 1: the level that each piece of equipment needs before a promotion
    static inline std::vector<int> spyRankNeedEquipLevel;
    static inline std::vector<std::string> spyRankUnlockSkillName; // text keys of what a spy learns with his promotions

    static inline std::vector<int> spyEquipLvUpNeedMaterial; // spy gear that a piece's next level costs, by level from 0
    static inline std::vector<int> spyEquipChageColorLv; // equipment changes its colour at each of these levels

    // What bought experience costs in gems, by how often the player has bought some today
    static inline std::vector<int> spyAddPriceArray;
    static inline std::vector<int> spyAddExpArray;
    static inline std::vector<int> spyVipSpeedUpBuyCount;

    // Sids of the violet skills that a spy can learn
    static inline std::vector<int> spyPurpleSkillArray;
    static inline std::vector<int> spyOrangeSkillArray;
    static inline std::vector<int> spyRedSkillArray;
    static inline int spyResetTrainingCost = 0; // gems to reset a spy's training
};
