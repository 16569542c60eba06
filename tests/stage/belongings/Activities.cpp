#include "stage/Belongings.h"

#include "client/ClientHelpers.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/MarivoPromotionsManager.h"
#include "game/activity/RecruitWelfare.h"

static Owned activities([](Player&, Belongings& all) {
    constexpr int minute = 60; // with which activities end; a busy machine reads it some seconds late
    auto* route = ActivityManager::find<MarivoPromotionsManager>();
    if (route && (route->getEndTime() + minute / 2) / minute * minute > client::currentRectifiedTimeSeconds())
        all["sailing era"] = 10 * route->getCurrentSid() + route->getAwardState();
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
