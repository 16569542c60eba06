#include "stage/Belongings.h"

#include "client/ClientHelpers.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/MarivoPromotionsManager.h"
#include "game/activity/ProgreesivePromotionsManager.h"
#include "game/activity/RecruitWelfare.h"

// Activities end with full minutes. A busy machine reads that some seconds late.
static bool isOn(int end)
{
    constexpr int minute = 60;
    return (end + minute / 2) / minute * minute > client::currentRectifiedTimeSeconds();
}

static Owned activities([](Player&, Belongings& all) {
    auto* route = ActivityManager::find<MarivoPromotionsManager>();
    if (route && isOn(route->getEndTime()))
        all["sailing era"] = 10 * route->getCurrentSid() + route->getAwardState();
    auto* steps = ActivityManager::find<ProgreesivePromotionsManager>();
    if (steps && isOn(steps->getPromotionsTime()))
        for (int sid : ProgreesivePromotionsManager::progreesivePointArray)
            all["step " + std::to_string(sid)] = steps->stateOf(*steps->createProgreesivePoint(sid));
});

static Owned recruits([](Player&, Belongings& all) {
    int number = 0;
    for (const WelfareOneDay& day : RecruitWelfare::instance().getWelfareOneDays()) {
        const std::string name = "recruit's day " + std::to_string(++number);
        all[name] = 100 * day.free.state + 10 * day.vip.state + day.discount.isBuy;
        for (const RecruitTask& task : day.tasks)
            all[name + " tasks"] = 10 * all[name + " tasks"] + task.state;
    }
});
