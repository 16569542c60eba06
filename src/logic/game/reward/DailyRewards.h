#pragma once

#include "sample/AwardObj.h"

// What the daily rewards contain, and which of them the player can take now
struct DailyRewards {
    static bool hasLoginAward();
    static bool hasFullBox();
    static bool hasLimitedAward();
    static bool hasFreeDraw();
    static bool hasEnergy();

    // The reward of a day of DailySceneRules::m_pAward, with the reputation that the player's present rank adds
    static std::vector<AwardObj> ofLogin(int day);
    static std::vector<AwardObj> ofBox(int box); // the contents of a box, counted from 1
};
