#pragma once

#include "engine/base/Geometry.h"

#include <vector>

// Tables of the static data. Each activity inherits its own.

struct DiceActivityRules {
    static inline std::vector<engine::Point> diceActivityPointArray; // the board's squares
};

struct ShippingActivityRules {
    static inline std::vector<int> theShippingPortsSidArray; // the first is where ships start
};

struct LevelQuestActivityRules {
    static inline std::vector<int> theLevelQuestsSidArray;
};

struct MarivoPromotionsRules {
    static inline std::vector<int> MarivoPointArray; // the route
};

struct ProgreesivePromotionsRules {
    static inline std::vector<int> progreesivePointArray; // the chain
};

struct TreasurIslandRules {
    static inline std::vector<int> m_mapArray; // the kind of each square, around the island
};
