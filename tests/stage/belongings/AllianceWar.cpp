/*
 * Lists the alliance's war resources and how often each good of its shop was exchanged.
 */
#include "game/alliancewar/AllianceWar.h"
#include "game/alliance/Alliance.h"
#include "stage/Belongings.h"

static Owned allianceWar([](Player&, Belongings& all) {
    // The war's data come from an instance that isn't reached through the alliance, so membership
    // has to be checked here.
    if (!Alliance::own())
        return;
    AllianceWarResource& resource = AllianceWar::instance().getResource();
    all["war material"] = resource.getAllianceCollect();
    all["war building points"] = resource.getAllianceTechnologePoint();
    all["war points"] = resource.getPersonalIntegral();
    all["war donations"] = resource.getDonateCount();
    for (const auto& good : resource.getAllianceShopPropArray())
        all["alliance's shop: " + std::to_string(good->getPropSid())] = good->getExchangeCount();
});
