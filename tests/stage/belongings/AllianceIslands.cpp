#include "game/alliancebattle/AllianceFight.h"
#include "stage/Belongings.h"

// Ships that are ordered count like finished ones, so that it makes no difference when an order ends.
static Owned allianceShips([](Player&, Belongings& all) {
    const AllianceFight* fight = AllianceFight::own();
    if (!fight)
        return;
    for (const auto& ships : fight->getShips())
        all["alliance ship " + std::to_string(ships->getSid())] = ships->getNum();
    for (auto building : { AllianceFight::Refit, AllianceFight::Advance })
        if (const Product* order = fight->getOrder(building))
            all["alliance ship " + std::to_string(order->sid)] += order->count;
    for (const auto& island : fight->getIslands())
        all["holder of " + std::to_string(island->sid) + ": " + island->holder] = 1;
});
