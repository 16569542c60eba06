/*
 * Turns an island's sample data into the icon, amount and explanation that stand for its bonus.
 * of() does this for a given island, and ofOwn() looks up the held island and hands it on to of().
 */
#include "scene/alliancebattle/IslandBonus.h"

#include "game/alliancebattle/AllianceFight.h"
#include "game/core/Global.h"
#include "sample/Factories.h"
#include "sample/island/AllianceIsland.h"
#include "sample/service/Service.h"

IslandBonus IslandBonus::of(const AllianceIsland& island)
{
    // A buff makes the amount a percentage, so 5 reads "+5%". Without one, the island's up points
    // are shown plainly, as "+5".
    if (const auto* buff = ServiceFactory::instance()->getSample<Service>(island.getBuffSid()))
        return { .icon = buff->getIcon(),
            .amount = "+" + std::to_string(buff->getValue()) + "%",
            .explanation = Global::translate(buff->getDescription()),
            .value = buff->getValue() };
    int points = island.getUpPoint();
    return { .icon = "alliance_technology.png",
        .amount = "+" + std::to_string(points),
        .explanation = Global::translate("technologyBuff_des", points),
        .value = points };
}

IslandBonus IslandBonus::ofOwn()
{
    const AllianceFight* fight = AllianceFight::own();
    const IslandItem* held = fight ? fight->IsAttacked() : nullptr;
    const auto* island = held ? IslandFactory::instance()->getSample<AllianceIsland>(held->sid) : nullptr;
    return island ? of(*island) : IslandBonus {};
}
