#pragma once

#include <map>

struct FleetEquipmentSceneRules {
    static inline std::map<int, int> limitLevelDic; // the player's level that each slot needs
};
