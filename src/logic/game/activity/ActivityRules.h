#pragma once

#include "engine/base/Geometry.h"

#include <vector>

// The activities' tables of the static data. Each activity's class inherits its own table.

struct DiceActivityRules {
    static inline std::vector<engine::Point> diceActivityPointArray; // the places of the board's squares on the screen
};

struct ShippingActivityRules {
    static inline std::vector<int> theShippingPortsSidArray; // ports on the old sea chart; ships start at the first one
};

struct LevelQuestActivityRules {
    static inline std::vector<int> theLevelQuestsSidArray;
};

struct MarivoPromotionsRules {
    static inline std::vector<int> MarivoPointArray; // sids of the points on the route through the sailing era, in their order
};

struct ProgreesivePromotionsRules {
    static inline std::vector<int> progreesivePointArray; // sids of the tasks on the way from harbour to harbour, in their order
};

struct TreasurIslandRules {
    static inline std::vector<int> m_mapArray; // kinds of the squares around the treasure island
};
