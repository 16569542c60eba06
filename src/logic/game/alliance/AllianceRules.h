#pragma once

#include <vector>

// What one donation costs and brings. Each further donation of a day is a step of its own.
struct Donate {
    int kind = 0; // kind of resource
    int number = 0; // how many donations of this kind the player has made before on the same day
    int points = 0;
    int amount = 0;
    int gems = 0;
    int rewardBag = 0; // sid of the bag with what a donation has just brought
};

// Tables of the static data, for class Alliance, which inherits them.
struct AllianceRules {
    static inline std::vector<int> exps; // experience that each level needs
    static inline std::vector<Donate> DonateArray;
    static inline std::vector<int> SKILL_LIST; // sids of the alliance's skills, in the order of the screen
    static inline std::vector<int> MEMBER_COUNT; // how many members an alliance can have, by its level
    static inline std::vector<int> troopArray; // how many ships one of the alliance's fleets takes, by the alliance's level
};
