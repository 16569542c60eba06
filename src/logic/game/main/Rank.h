#pragma once

#include "game/core/Global.h"
#include "kit/str_kit.h"

// Names of the military ranks, which count from 1
struct Rank {
    static std::string nameOf(int rank) { return Global::valueForLevel(str_kit::split(Global::translate("rankName"), ","), rank); }
};
