#pragma once

#include "game/core/ForePort.h"

// What the server tells of the player himself: level, resources, bag, tasks, services, rewards.
struct PlayerPushes {
    static constexpr int eventRebates = 3;
    static constexpr int eventEnergy = 1028;
    static constexpr int eventLimitedOffers = 1133;
    static constexpr int eventLimitedAwards = 1176;
    static constexpr int eventBulletins = 1196; // the board has changed
    static constexpr int eventBag = 1203;
    static constexpr int eventSale = 1209;
    static constexpr int eventChapterBuff = 1217; // its source is the buff
    static constexpr int eventAchievementClaimed = 1218; // its source is the achievement
    static constexpr int eventLimitedAwardsReplaced = 1221;
    static constexpr int eventInvited = 1230; // to an alliance, just now
    static constexpr int eventMonthCard = 1238;
    static constexpr int eventTip = 1242; // its source is the tip's number
    static constexpr int eventGems = 1244; // by change with the push as its source, or by changeOO: whether they came or went, and how many
    static constexpr int eventActivationTask = 1266;
    static constexpr int eventSwitches = 1276; // what the server offers at all
    static constexpr int eventDailyDiscounts = 1281;
    static constexpr int eventGemsBought = 1288; // how many, within an activity
    static constexpr int eventGemsSpent = 1289;
    static constexpr int eventMarquee = 1301; // its source is the text
    static constexpr int eventRenamed = 1307; // with the home's cell
    static constexpr int eventPower = 1326;
    static constexpr int eventGemDays = 1844; // with the number of days on which he has bought gems
    static constexpr int eventEnergyGift = 1950;
    static constexpr int eventGrowthPlan = 2058;
    static constexpr int eventLevelRises = 2061;
    static constexpr int eventProsperity = 2064;
    static constexpr int eventHeadUnlocked = 2071;
    static constexpr int eventChampion = 2609; // the arena's head is unlocked
    static constexpr int eventArenaNotice = 2610;
    static constexpr int eventArenaOpened = 2611;
    static constexpr int eventArenaClosed = 2612;
    static constexpr int eventLevelRisen = 2840;
    static constexpr int eventFrames = 2836; // those that he has won
    static constexpr int eventHonourCoins = 2946; // in both forms of eventGems
};

extern const ForePort::Pushes playerPushes;
