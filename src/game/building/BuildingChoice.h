#pragma once

#include "sample/building/Building.h"

// Which of several buildings of one type is meant where a task or a piece of advice leads to one. Null where there is none.
struct BuildingChoice {
    static engine::Ref<Building> highest(int type);
    // One that makes nothing at the moment comes before all that do.
    static engine::Ref<Building> idleFirst(int type);
};
