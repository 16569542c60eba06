/*
 * Looks for two services in a fixed order and returns what is left of the first that still runs.
 */
#include "game/reward/DoubledRewards.h"

#include "game/core/Global.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"

int doubledBattles()
{
    constexpr int services[] { 2103, 2101 };
    for (int sid : services)
        if (Service* service = Global::player->getService(sid); service && service->getRemainTime() > 0)
            return service->getRemainTime();
    return 0;
}
