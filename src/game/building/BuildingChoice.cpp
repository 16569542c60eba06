/*
 * Picks the player's building of one type that ranks highest, by level alone or with idle
 * producers first.
 */
#include "game/building/BuildingChoice.h"

#include "game/core/Global.h"
#include "sample/building/Produce.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;

namespace {

template <class Rank> Ref<Building> best(int type, Rank rank)
{
    std::vector<Ref<Building>> buildings = Global::player->getIsland()->getBuildingByType(type);
    auto found = std::ranges::max_element(buildings, {}, rank);
    return found == buildings.end() ? nullptr : *found;
}

// A building that isn't a Produce counts as busy.
bool isIdle(const Ref<Building>& building)
{
    auto* producer = dynamic_cast<Produce*>(building.get());
    return producer && producer->getProduceQueue().empty();
}

} // namespace

Ref<Building> BuildingChoice::highest(int type)
{
    return best(type, [](const Ref<Building>& building) { return building->getLevel(); });
}

Ref<Building> BuildingChoice::idleFirst(int type)
{
    // Pairs compare their first part first: an idle building of level 3 beats a busy one of level
    // 9.
    return best(type, [](const Ref<Building>& building) { return std::pair(isIdle(building), building->getLevel()); });
}
