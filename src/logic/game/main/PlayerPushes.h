#pragma once

#include "game/core/ForePort.h"

// Events for what the server tells of the player himself: level, resources, bag, tasks, services, rewards
struct PlayerPushes {
    static constexpr int eventRebates = 3;
    static constexpr int eventEnergy = 1028;
    static constexpr int eventLimitedOffers = 1133;
    static constexpr int eventLimitedAwards = 1176;
    static constexpr int eventBulletins = 1196; // fired when the list of bulletins has changed
    static constexpr int eventBag = 1203;
    static constexpr int eventSale = 1209;
    static constexpr int eventChapterBuff = 1217; // fired when a chapter's buff has reached a level; the buff is the event's source
    static constexpr int eventAchievementClaimed = 1218; // the player has an achievement's reward; the event's source is the achievement
    static constexpr int eventLimitedAwardsReplaced = 1221;
    static constexpr int eventInvited = 1230; // fired when an alliance has just invited the player
    static constexpr int eventMonthCard = 1238;
    static constexpr int eventTip = 1242; // a tip comes; its number, mostly the player's new level, is the event's source
    // Gems came or went: change with the push as source, or changeOO with a Bool, true for a gain, and the amount.
    static constexpr int eventGems = 1244;
    static constexpr int eventActivationTask = 1266;
    static constexpr int eventSwitches = 1276; // fired when the server has switched features on or off
    static constexpr int eventDailyDiscounts = 1281;
    static constexpr int eventGemsBought = 1288; // fired when the number of gems bought within an activity has changed
    static constexpr int eventGemsSpent = 1289;
    static constexpr int eventMarquee = 1301; // a line of news runs through the top of the screen; its text is the event's source
    static constexpr int eventRenamed = 1307; // the player has a new name; changeI with the cell of his home
    static constexpr int eventPower = 1326;
    static constexpr int eventGemDays = 1844; // changeI with the number of days on which the player has bought gems
    static constexpr int eventEnergyGift = 1950;
    static constexpr int eventGrowthPlan = 2058;
    static constexpr int eventLevelRises = 2061;
    static constexpr int eventProsperity = 2064;
    static constexpr int eventHeadUnlocked = 2071;
    static constexpr int eventChampion = 2609; // fired when the head of the arena's champion is unlocked
    static constexpr int eventArenaNotice = 2610;
    static constexpr int eventArenaOpened = 2611;
    static constexpr int eventArenaClosed = 2612;
    static constexpr int eventLevelRisen = 2840;
    static constexpr int eventFrames = 2836; // fired when the player has other frames to choose from for his head
    static constexpr int eventHonourCoins = 2946; // fired when honour coins came or went; told in both forms of eventGems
};

extern const ForePort::Pushes playerPushes;
