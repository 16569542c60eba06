/*
 * Lists the island's crews and options and, site by site, its buildings with their orders and
 * technologies. Sites are named by the building's index, so a different building on the same site
 * shows as a changed sid.
 */
#include "stage/Belongings.h"

#include "sample/building/TechnologyBuilding.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "sample/technology/Technology.h"

static Owned port([](Player& player, Belongings& all) {
    Island& island = *player.getIsland();
    all["crews"] = island.getBuildingProcessNum();
    for (int option = 0; option < 32; ++option)
        all["option " + std::to_string(option)] = island.optCheck(option);
    for (const auto& building : island.getBuildingArray()) {
        std::string site = "site " + std::to_string(building->getIndex());
        all[site + " sid"] = building->getSid();
        all[site + " level"] = building->getLevel();
        all[site + " in work"] = building->isUpgrading();
        all[site + " ends"] = building->getBuildCompleteTime();
        // The cast gives null for a building that makes nothing, and front() needs a queue that
        // isn't empty. Only the first order's end is listed, but all orders are counted: 20 and 30
        // of one sid give 50.
        if (auto* maker = engine::as<Produce>(building); maker && !maker->getProduceQueue().empty()) {
            all[site + " order ends"] = maker->getProduceQueue().front()->finishTime;
            for (const auto& order : maker->getProduceQueue())
                all[site + " makes " + std::to_string(order->sid)] += order->count;
        }
        // Technologies are found only through their building, but their names leave the site out.
        if (auto* centre = engine::as<TechnologyBuilding>(building))
            for (const auto& [sid, technology] : centre->getResearchTech())
                all["technology " + std::to_string(sid)] = technology->getLevel();
    }
});
