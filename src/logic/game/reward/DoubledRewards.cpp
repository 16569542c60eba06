/*
 * Adds up the battles left in two services of the player. A service that he doesn't have adds
 * nothing, and a negative remainder counts as 0, so 3 and -1 give 3.
 */
#include "game/reward/DoubledRewards.h"

#include "common/ServiceSid.h"
#include "game/core/Global.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"

#include <algorithm>

int doubledBattles()
{
    int left = 0;
    for (int sid : { ServiceSid::greatInsideJob, ServiceSid::insideJob })
        if (Service* service = Global::player->getService(sid))
            left += std::max(service->getRemainTime(), 0);
    return left;
}
