#pragma once

#include <map>

struct FleetEquipmentSceneRules {
    static inline std::map<int, int> limitLevelDic; // the player's level from which on he can use an equipment slot, by slot
};
