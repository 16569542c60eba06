#pragma once

#include "sample/AwardObj.h"

#include <array>

// What each day offers the player, and whether he can take it now
struct DailyRewards {
    // The points that open each of the four boxes
    static constexpr std::array boxPoints { 30, 50, 80, 100 };

    static bool hasLoginAward();
    static bool hasFullBox();
    static bool hasLimitedAward();
    static bool hasFreeDraw();
    static bool hasEnergy();

    // The reward of a day of DailySceneRules::m_pAward, with the reputation that the player's present rank adds
    static std::vector<AwardObj> ofLogin(int day);
    static std::vector<AwardObj> ofBox(int box); // the contents of a box, counted from 1
};
