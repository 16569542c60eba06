#pragma once

#include "sample/building/Building.h"

// Chooses one of the player's buildings of a type, where a task or a tip leads to such a building. Null if he has none.
struct BuildingChoice {
    static engine::Ref<Building> highest(int type);
    // The highest building that produces nothing at the moment; if all produce something, the highest of all.
    static engine::Ref<Building> idleFirst(int type);
};
