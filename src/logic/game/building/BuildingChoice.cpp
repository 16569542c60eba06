/*
 * Ranks the player's buildings of one type by level, or by idleness and then level, and returns
 * the first with the highest rank.
 */
#include "game/building/BuildingChoice.h"

#include "game/core/Global.h"
#include "sample/building/Produce.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"

#include <algorithm>

using namespace engine;

namespace {

using Buildings = std::vector<Ref<Building>>;

Buildings all(int type) { return Global::player->getIsland()->getBuildingByType(type); }

template <class Rank> Ref<Building> best(const Buildings& buildings, Rank rank)
{
    // Among equals max_element() keeps the first, so the order of the list decides ties. An empty
    // list gives null.
    auto found = std::ranges::max_element(buildings, {}, rank);
    return found == buildings.end() ? nullptr : *found;
}

// A building that is no Produce counts as busy.
bool isIdle(const Ref<Building>& building)
{
    auto* producer = dynamic_cast<Produce*>(building.get());
    return producer && producer->getProduceQueue().empty();
}

} // namespace

Ref<Building> BuildingChoice::highest(int type)
{
    return best(all(type), [](const Ref<Building>& building) { return building->getLevel(); });
}

Ref<Building> BuildingChoice::idleFirst(int type)
{
    Buildings buildings = all(type);
    if (std::ranges::none_of(buildings, isIdle))
        std::ranges::reverse(buildings); // of busy buildings with the same level, the last is chosen
    // Pairs compare their first part first, and true is above false: an idle building of level 3
    // beats a busy one of level 9.
    return best(buildings, [](const Ref<Building>& building) { return std::pair(isIdle(building), building->getLevel()); });
}
