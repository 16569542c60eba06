/*
 * Decides whether a prop that shortens work is used at once, refused with a message or used only
 * after a question. The prop's sid chooses the check: those for research and ships look at the
 * queues of the buildings that do the work, those for construction at the island's own building
 * queue. The handler that was passed in sends the order itself.
 */
#include "game/shop/LimitUseHandler.h"

#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/building/Building.h"
#include "sample/building/Produce.h"
#include "sample/island/Island.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "scene/PromptDialogLayer.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int researchType = 8;
constexpr int yardTypes[] = { 6, 14, 15 };

bool isIdle(const Ref<Building>& building)
{
    auto* producer = dynamic_cast<Produce*>(building.get());
    // A building that isn't a Produce has no queue and counts as idle.
    return !producer || producer->getProduceQueue().empty();
}

// The key of what speaks against it; null for nothing
const char* objectionOfResearch(Island& island)
{
    std::vector<Ref<Building>> centres = island.getBuildingByType(researchType);
    // This must come first: any_of is false for an empty list, so the prop would pass without a
    // centre.
    if (centres.empty())
        return "build_research_prompt_nul";
    return std::ranges::any_of(centres, isIdle) ? "build_research_prompt_not_full" : nullptr;
}

const char* objectionOfYards(Island& island)
{
    std::vector<Ref<Building>> yards;
    for (int type : yardTypes)
        std::ranges::copy(island.getBuildingByType(type), std::back_inserter(yards));
    if (yards.empty())
        return "build_ship_prompt_nul";
    // One busy yard of whatever type is enough: with two idle and one at work, nothing speaks
    // against the prop.
    return std::ranges::all_of(yards, isIdle) ? "build_ship_prompt_not_full" : nullptr;
}

} // namespace

bool LimitUseHandler::ownsFor(int buildingType)
{
    if (buildingType == researchType)
        return owns(isForResearch);
    // For types other than 8, 6, 14 and 15 this is false without a look at the bag.
    return std::ranges::count(yardTypes, buildingType) > 0 && owns(isForShips);
}

bool LimitUseHandler::owns(bool (*fits)(int sid))
{
    return std::ranges::any_of(Global::player->getPropArray(), [fits](const Ref<Prop>& prop) { return fits(prop->getSid()); });
}

void LimitUseHandler::use(PropHandler& handler, int count)
{
    Island& island = *Global::player->getIsland();
    int sid = handler.getPropSid();
    if (!isForBuilding(sid)) {
        // Whatever isn't for research is checked against the yards, so this expects only sids that
        // shortens() accepts.
        const char* objection = isForResearch(sid) ? objectionOfResearch(island) : objectionOfYards(island);
        return objection ? showDialog(objection) : handler.useSend(count);
    }
    if (island.getBuildingProcessArray().empty())
        return showDialog("build_deque_prompt_nul");
    if (!island.checkBuildQueue(Global::player.get()))
        return handler.useSend(count);
    // The answer comes after use() has returned, so the Ref keeps the handler alive until then.
    auto sureUse = [order = Ref<PropHandler>(&handler), count](Object*) { order->useSend(count); };
    PromptDialogLayer::ask(Global::translate("build_deque_prompt_not_full"), "confirm", sureUse);
}
