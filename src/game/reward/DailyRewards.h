#pragma once

#include "sample/AwardObj.h"

#include <array>

// What each day brings a player, and what of it waits for him.
struct DailyRewards {
    // The points that fill each of the four boxes
    static constexpr std::array boxPoints { 30, 50, 80, 100 };

    static bool hasLoginAward();
    static bool hasFullBox();
    static bool hasLimitedAward();
    static bool hasFreeDraw();
    static bool hasEnergy();

    // A day of DailySceneRules::m_pAward. What the rank adds is as it is now.
    static std::vector<AwardObj> ofLogin(int day);
    static std::vector<AwardObj> ofBox(int box); // from 1
};
