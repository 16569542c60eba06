#include "stage/Belongings.h"

#include "game/activity/ActivityManager.h"
#include "game/activity/MarivoPromotionsManager.h"

static Owned activities([](Player&, Belongings& all) {
    if (auto* route = ActivityManager::find<MarivoPromotionsManager>())
        all["sailing era"] = 10 * route->getCurrentSid() + route->getAwardState();
});
