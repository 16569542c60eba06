/*
 * Lists the player's progress in two activities and in the recruit's welfare as numbers under
 * readable names. An activity that find() doesn't return leaves no entries.
 */
#include "stage/Belongings.h"

#include "game/activity/ActivityManager.h"
#include "game/activity/MarivoPromotionsManager.h"
#include "game/activity/ProgreesivePromotionsManager.h"
#include "game/activity/RecruitWelfare.h"

static Owned activities([](Player&, Belongings& all) {
    if (auto* route = ActivityManager::find<MarivoPromotionsManager>()) {
        all["sailing era ends"] = route->getEndTime();
        // Two numbers share the entry: sid 3 with award state 1 gives 31.
        all["sailing era: point"] = 10 * route->getCurrentSid() + route->getAwardState();
    }
    if (auto* steps = ActivityManager::find<ProgreesivePromotionsManager>()) {
        all["steps ends"] = steps->getPromotionsTime();
        for (int sid : ProgreesivePromotionsManager::progreesivePointArray)
            all["steps: " + std::to_string(sid)] = steps->stateOf(*steps->createProgreesivePoint(sid));
    }
});

static Owned recruits([](Player&, Belongings& all) {
    int number = 0;
    for (const WelfareOneDay& day : RecruitWelfare::instance().getWelfareOneDays()) {
        const std::string name = "recruit's day " + std::to_string(++number);
        // One digit for each state: free 2, vip 1 and not bought give 210.
        all[name] = 100 * day.free.state + 10 * day.vip.state + day.discount.isBuy;
        // All tasks of a day share one entry, and each appends a digit: states 1, 0, 2 make it 1,
        // 10, 102. The order of the tasks therefore counts.
        for (const RecruitTask& task : day.tasks)
            all[name + " tasks"] = 10 * all[name + " tasks"] + task.state;
    }
});
