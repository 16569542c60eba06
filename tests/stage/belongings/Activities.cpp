#include "stage/Belongings.h"

#include "client/ClientHelpers.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/MarivoPromotionsManager.h"

static Owned activities([](Player&, Belongings& all) {
    auto* route = ActivityManager::find<MarivoPromotionsManager>();
    if (!route || route->getEndTime() <= client::currentRectifiedTimeSeconds())
        return;
    all["sailing era"] = 10 * route->getCurrentSid() + route->getAwardState();
    all["sailing era ends"] = route->getEndTime();
});
