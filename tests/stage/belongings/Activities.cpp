#include "stage/Belongings.h"

#include "client/ClientHelpers.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/MarivoPromotionsManager.h"

static Owned activities([](Player&, Belongings& all) {
    constexpr int minute = 60; // with which activities end; a busy machine reads it some seconds late
    auto* route = ActivityManager::find<MarivoPromotionsManager>();
    if (route && (route->getEndTime() + minute / 2) / minute * minute > client::currentRectifiedTimeSeconds())
        all["sailing era"] = 10 * route->getCurrentSid() + route->getAwardState();
});
