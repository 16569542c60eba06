/*
 * Decides whether props that shorten work may be used now, and asks the player first when much of
 * their effect would be lost. use() looks for an objection, then compares the time left with the
 * time saved, then looks at the build queue, and sends the order at once if nothing speaks against
 * it. The kind of the prop, found from its sid, selects the buildings that are looked at.
 */
#include "game/shop/LimitUseHandler.h"

#include "client/ClientHelpers.h"
#include "dialogs/PromptDialogLayer.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/building/Produce.h"
#include "sample/island/Island.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"

#include <algorithm>
#include <span>

using namespace engine;

namespace {

constexpr int researchType = Building::Research;
constexpr int yardTypes[] = { Building::Shipyard, Building::RefitYard, Building::AdvancementYard };

// A building that isn't a Produce has no queue and counts as idle. So one that isn't idle can be
// cast to Produce without another check.
bool isIdle(const Ref<Building>& building)
{
    auto* producer = dynamic_cast<Produce*>(building.get());
    return !producer || producer->getProduceQueue().empty();
}

// The key of the text that says why research can't be shortened now; null if it can.
const char* objectionOfResearch(Island& island)
{
    std::vector<Ref<Building>> centres = island.getBuildingByType(researchType);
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
    // One busy yard of any of the three types is enough to make the prop useful.
    return std::ranges::all_of(yards, isIdle) ? "build_ship_prompt_not_full" : nullptr;
}

// Returns the latest completion time, or 0 if nothing is being built.
int endOfConstruction(Island& island)
{
    int end = 0;
    for (const Ref<Building>& building : island.getBuildingProcessArray())
        end = std::max(end, building->getBuildCompleteTime());
    return end;
}

// Only the first job of each queue counts, so jobs that wait behind it don't lengthen the result.
// With first jobs that end at 500 and 800 the result is 800; with none it is 0.
int endOfProduction(const Island& island, std::span<const int> types)
{
    int end = 0;
    for (int type : types)
        for (const Ref<Building>& building : island.getBuildingByType(type))
            if (!isIdle(building))
                end = std::max(end, dynamic_cast<Produce&>(*building).getProduceQueue().front()->finishTime);
    return end;
}

// How many seconds `count` of these props save.
int savedBy(int sid, int count)
{
    // A prop's service has the prop's sid plus 10000: prop 25 is looked up as service 10025.
    // Without a service the saving is 0, and use() then asks nothing about time.
    constexpr int servicesOfProps = 10000;
    const auto* service = ServiceFactory::instance()->getSample<Service>(sid + servicesOfProps);
    return service ? service->getRemainTime() * count : 0;
}

} // namespace

bool LimitUseHandler::ownsFor(int buildingType)
{
    if (buildingType == researchType)
        return owns(ItemSid::isForResearch);
    return std::ranges::count(yardTypes, buildingType) > 0 && owns(ItemSid::isForShips);
}

bool LimitUseHandler::owns(bool (*fits)(int sid))
{
    return std::ranges::any_of(Global::player->getPropArray(), [fits](const Ref<Prop>& prop) { return fits(prop->getSid()); });
}

const char* LimitUseHandler::objectionTo(int sid, Island& island)
{
    if (ItemSid::isForBuilding(sid))
        return island.getBuildingProcessArray().empty() ? "build_deque_prompt_nul" : nullptr;
    return ItemSid::isForResearch(sid) ? objectionOfResearch(island) : objectionOfYards(island);
}

// Seconds until the end of the longest work that the prop shortens.
int LimitUseHandler::secondsLeft(int sid, Island& island)
{
    const int end = ItemSid::isForBuilding(sid) ? endOfConstruction(island)
        : ItemSid::isForResearch(sid)           ? endOfProduction(island, { &researchType, 1 })
                                                : endOfProduction(island, yardTypes);
    // An end that has passed, or the 0 that stands for no work, gives 0 rather than a negative
    // time.
    return std::max(end - client::currentTimeSeconds(), 0);
}

// Checks again whether there is work to shorten: it may have been finished while the player was answering the question.
void LimitUseHandler::useSure(PropHandler& handler, int count)
{
    const char* objection = objectionTo(handler.getPropSid(), *Global::player->getIsland());
    objection ? showDialog(objection) : handler.useSend(count);
}

void LimitUseHandler::use(PropHandler& handler, int count)
{
    Island& island = *Global::player->getIsland();
    const int sid = handler.getPropSid();
    if (const char* objection = objectionTo(sid, island))
        return showDialog(objection);
    // The inner callback holds a Ref, so the handler is still there when the player answers.
    auto ask = [order = Ref<PropHandler>(&handler), count](const std::string& question) {
        PromptDialogLayer::ask(question, "confirm", [order, count](Object*) { useSure(*order, count); });
    };
    // Asks when less than half of the saved time would be needed: 3 props of 3600 seconds save
    // 10800, so the question comes with 5399 seconds left but not with 5400.
    if (const int left = secondsLeft(sid, island); left < savedBy(sid, count) / 2)
        return ask(Global::translate("use_time_prompt", str_kit::getTimeStringBySecond(left)));
    if (ItemSid::isForBuilding(sid) && island.checkBuildQueue(Global::player.get()))
        return ask(Global::translate("build_deque_prompt_not_full"));
    handler.useSend(count);
}
