#pragma once

#include <vector>

// Tables of the static data. Each manager inherits its own.

struct AllianceWarRules {
    static inline int moneyToIncreaseEachBetStep = 10;
    static inline int maxLevelForTechBuilding = 0;
    static inline std::vector<int> techBuildingSidArray; // as they are shown
};

struct AllianceWarResourceRules {
    static inline std::vector<int> gemCostArray; // of each donation in turn
};

struct NewAllianceWarInfo {
    static constexpr int openAllianceLevel = 20;
    static constexpr int openAllianceMaterial = 1500;
    static inline int airSupportGemsCost = 0;
    static inline std::vector<int> awardSidArray; // as they are shown
};
