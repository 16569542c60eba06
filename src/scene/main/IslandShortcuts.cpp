/*
 * Draws the buttons for services, production and building work on the player's island. Each show
 * reads the present state afresh, so the handlers for events only decide whether a redraw is due.
 * A button for production or building work shows either a share such as "1/2" while something is
 * idle, or the time until the next order is finished. It remembers one building by its index, so
 * that the ticks of other buildings cause no redraw.
 */
#include "scene/main/IslandShortcuts.h"

#include "client/ClientHelpers.h"
#include "common/PortRules.h"
#include "engine/draw/Sprite.h"
#include "game/building/ProduceHandler.h"
#include "game/core/Global.h"
#include "game/main/BuildQueueHandler.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/building/ProductComparator.h"
#include "sample/island/Island.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"
#include "sample/technology/Technology.h"
#include "scene/main/ShortcutList.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int idleIcon = ShortcutNode::iconTag;
constexpr int productIcon = 4; // the icon's tag in the layout documents of buildings that make something
constexpr float iconSize = 46;

std::string share(std::size_t part, std::size_t all) { return std::to_string(part) + "/" + std::to_string(all); }
std::string countdown(int end) { return str_kit::getTimeString(end - client::currentTimeSeconds()); }
Island& island() { return *Global::player->getIsland(); }
// Returns a reference, so the empty list is static and outlives the call. The cast gives null for
// a missing building as well as for one that makes nothing; both therefore count as having an
// empty queue.
const std::vector<Ref<Product>>& queueOf(const Ref<Building>& building)
{
    static const std::vector<Ref<Product>> none;
    auto* producer = dynamic_cast<Produce*>(building.get());
    return producer ? producer->getProduceQueue() : none;
}

} // namespace

void ServiceShortcutNode::show()
{
    // Counts types, not services: if two of five types have a service, the text is "2/5".
    auto active = std::ranges::count_if(m_serviceTypes, [](int type) { return Global::player->getServiceByType(type) != nullptr; });
    setText(share(static_cast<std::size_t>(active), m_serviceTypes.size()));
}

bool ServiceShortcutNode::isConcernedBy(int event) const { return event == Player::eventServices; }

std::string SingleBuildShortcutNode::getIconStyle(const Product& product) const
{
    const auto* prop = PropFactory::instance()->getSample<Prop>(product.sid);
    return prop ? prop->getIcon() : "";
}

std::string TechnologyShortcutNode::getIconStyle(const Product& product) const
{
    const auto* technology = TechnologyFactory::instance()->getSample<Technology>(product.sid);
    return technology ? technology->getIcon() : "";
}

void SingleBuildShortcutNode::showProduct(const Product& product)
{
    auto* icon = getRoot()->getChildByTag<Sprite>(productIcon);
    // Without a frame name the icon keeps its former picture, but the time is shown all the same.
    if (std::string frame = getIconStyle(product); icon && !frame.empty()) {
        icon->setSpriteFrame(frame);
        // Width and height are scaled separately, so each picture fills a square of 46: one of 92
        // by 46 gets the factors 0.5 and 1. The new frame must be set before its size is read.
        icon->setScale(iconSize / icon->getContentSize().width, iconSize / icon->getContentSize().height);
    }
    setShown(productIcon, true);
    setShown(idleIcon, false);
    setText(countdown(product.finishTime));
}

void SingleBuildShortcutNode::showIdle(const std::string& text)
{
    setShown(productIcon, false);
    setShown(idleIcon, true);
    setText(text);
}

void SingleBuildShortcutNode::show()
{
    const auto& queue = queueOf(Ref<Building>(island().getBuildingByIndex(m_buildIndex)));
    if (queue.empty())
        showIdle("0/1");
    else
        showProduct(*queue.front());
}

void SingleBuildShortcutNode::change(Object* source, int code)
{
    ShortcutNode::change(source, code);
    if (code == ProduceHandler::eventCancelled || (code == Produce::eventRunning && as<Building>(source)))
        show();
}

void SingleBuildShortcutNode::changeOO(Object* source, int code, Object*, Object*)
{
    auto* building = as<Building>(source);
    // A delivery redraws the button whichever building it comes from, while a tick counts only if
    // it comes from the building whose time is shown.
    if (code == Produce::eventDelivered || (code == Produce::eventTick && building && building->getIndex() == m_buildIndex))
        show();
}

void MultiBuildShortcutNode::show()
{
    std::vector<Ref<Building>> buildings = island().getBuildingByType(m_type);
    // The button leaves its list when the island has no building of this type. The return is
    // needed even without a list, since further down there would be neither an idle building nor a
    // first order to show.
    if (buildings.empty()) {
        if (auto* list = as<ShortcutList>(getParent()))
            list->removeShortNodeByNode(this);
        return;
    }
    std::size_t idle = 0;
    Ref<Product> first; // the order that is finished first; in each queue, only the first order runs
    for (const Ref<Building>& building : buildings) {
        const auto& queue = queueOf(building);
        // An idle building outranks all orders: once one is found, running orders are passed over,
        // and the index ends at the last idle building. With three buildings of which one is idle,
        // the text is "2/3".
        if (queue.empty()) {
            ++idle;
            setBuildIndex(building->getIndex());
        } else if (!idle && (!first || ProductComparator().compare(queue.front().get(), first.get()) < 0)) {
            first = queue.front();
            setBuildIndex(building->getIndex());
        }
    }
    // If no building is idle, every queue had an order, so first is set.
    if (idle)
        showIdle(share(buildings.size() - idle, buildings.size()));
    else
        showProduct(*first);
}

void BuildShortcutNode::show()
{
    std::vector<Ref<Building>> inWork = island().getBuildingProcessArray();
    auto queues = static_cast<std::size_t>(island().getBuildingProcessNum());
    // While a queue is free, the button shows the share in use, such as "1/2", and the target -1
    // stands for no building, so ticks are ignored. The second test covers an island without
    // queues, where there would be no building to take the minimum of.
    if (inWork.size() < queues || inWork.empty()) {
        m_target = -1;
        return setText(share(inWork.size(), queues));
    }
    // The work that is completed first gives the time, and its ticks then keep the text current
    // through changeI.
    const Ref<Building>& next = *std::ranges::min_element(inWork, {}, [](const Ref<Building>& one) { return one->getBuildCompleteTime(); });
    m_target = next->getIndex();
    setText(countdown(next->getBuildCompleteTime()));
}

bool BuildShortcutNode::isConcernedBy(int event) const { return event == BuildQueueHandler::eventBought; }

void BuildShortcutNode::changeI(Object* source, int code, int)
{
    auto* building = as<Building>(source);
    if (code == Building::eventTick && building && building->getIndex() == m_target)
        show();
}

void BuildShortcutNode::changeO(Object*, int code, Object*)
{
    if (code == Building::eventStarted || code == Building::eventFinished || code == Building::eventCancelled)
        show();
}

bool BuildingQueueShortNode::init(const std::string& layout)
{
    if (!ShortcutNode::init(layout))
        return false;
    setShown(textTag, false);
    setShown(textGroundTag, false);
    return true;
}

void BuildingQueueShortNode::link()
{
    noteSeen();
    fire(eventOpen, this);
}

// Serves a tap as well as a purchase, so both end the pulse and clear the player's flag.
void BuildingQueueShortNode::noteSeen()
{
    pulse(*this, false);
    Global::player->setIsNeedProcess(false);
}

void BuildingQueueShortNode::change(Object* source, int code)
{
    ShortcutNode::change(source, code);
    if (code != BuildQueueHandler::eventBought)
        return;
    noteSeen(); // stops the icon's pulse, also if the player has bought the queue on another screen
    // When the largest number of queues is reached, there is nothing left to buy and the button
    // goes. This comes last, so that nothing uses the node after its removal.
    auto* list = as<ShortcutList>(getParent());
    if (list && island().getBuildingProcessNum() >= PortRules::mostBuildQueues)
        list->removeShortNodeByNode(this);
}
