#pragma once

#include <vector>

// Rules from the static data. A class that needs some of them inherits their struct.

struct AllianceWarRules {
    static inline int moneyToIncreaseEachBetStep = 10;
    static inline int maxLevelForTechBuilding = 0;
    static inline std::vector<int> techBuildingSidArray; // in the order in which the screen shows the buildings
};

struct AllianceWarResourceRules {
    static inline std::vector<int> gemCostArray; // gems for a player's first donation of the day, for the second, and so on
};

struct NewAllianceWarInfo {
    static inline int airSupportGemsCost = 0;
    static inline std::vector<int> awardSidArray; // in the order in which the screen shows the prizes
};
