#pragma once

#include <vector>

// One step of what members donate.
struct Donate {
    int kind = 0; // of resource
    int number = 0; // which donation of the day
    int points = 0;
    int amount = 0;
    int gems = 0;
    int rewardBag = 0; // what a donation has just brought
};

// Tables of the static data. The alliance inherits them.
struct AllianceRules {
    static inline std::vector<int> exps; // by level
    static inline std::vector<Donate> DonateArray;
    static inline std::vector<int> SKILL_LIST; // sids, as they are shown
    static inline std::vector<int> MEMBER_COUNT; // by level
    static inline std::vector<int> troopArray; // ships that one of its fleets takes, by level
};
