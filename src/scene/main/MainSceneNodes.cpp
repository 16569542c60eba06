// The icons around the main screen's view: the island's shortcuts, fleets, gifts and offers.

#include "common/OpeningLevels.h"
#include "common/PortRules.h"
#include "common/PortSite.h"
#include "decor/TransMaker.h"
#include "engine/base/Log.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/core/Global.h"
#include "game/main/MainRequests.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"
#include "scene/main/FleetShortcuts.h"
#include "scene/main/FriendEventNode.h"
#include "scene/main/GiftNodes.h"
#include "scene/main/IslandShortcuts.h"
#include "scene/main/MainScene.h"
#include "scene/main/OfferNodes.h"
#include "scene/main/ShortcutList.h"
#include "scene/main/SpyNodes.h"
#include "scene/main/TaskNodes.h"
#include "scene/port/IslandStateScene.h"
#include "ui/IconName.h"
#include "ui/ListNode.h"

using namespace engine;

namespace {

// Builds and arranges the three groups of icons: the list of services and buildings at the right
// (m_shortcuts), the list at the left (m_nodeList) and the icons floating over the port
// (m_floating). Tables say what the right list and the floating group consist of, and small
// functions in them make the nodes. Each group has to be built before the methods that place or
// extend it are called, since those use its pointer without a test. Afterwards MainScene::change
// calls them whenever an icon may have come or gone.
template <class Kind> Ref<ShortcutNode> named(const char* name)
{
    Ref<ShortcutNode> node = createNode<Kind>();
    // A node that couldn't be made gets no caption and is returned as null; resetNodeList then
    // leaves its place empty.
    if (node)
        node->setCaption(Global::translate(name));
    return node;
}

// Icons that float over the port, in this order
constexpr struct {
    Ref<ShortcutNode> (*make)(const char* name);
    const char* name;
} floatingNodes[] = { { named<OnLineRewardsNode>, "icon_gift" }, { named<DailyAwardNode>, "icon_daily" },
    { named<ReinforcementsNode>, "icon_supplies" }, { named<DailyDiscountNode>, "icon_offers" },
    { named<CheapGiftPacksNode>, "icon_hamper" }, { named<LotteryRecruitNode>, "icon_wheel" },
    { named<PersonalBossNode>, "icon_leviathan" }, { named<VipActivityNode>, "icon_vip" },
    { named<QuartermasterNode>, "Quartermaster_tittle" }, { named<FriendEventNode>, "mainSocial" }, { named<debuffNode>, "icon_spies" } };

// The types of all services that IslandStateScene offers
std::vector<int> supportTypes()
{
    std::vector<int> types;
    // Ids without a sample are left out. The types keep the order of the services, and repeated
    // ones aren't removed.
    for (int sid : IslandStateScene::offeredServices())
        if (const auto* service = ServiceFactory::instance()->getSample<Service>(sid))
            types.push_back(service->getBaseType());
    return types;
}

// A row of the main screen's list at the right, and the building without which the row isn't there
struct Row {
    int index;
    int buildingType; // 0: the row needs no building
    const char* layout;
    const char* name;
    // Only constructs the node. The layout is loaded later by place(), so addBuildingShortcut can
    // call this just to learn the name.
    Ref<ShortcutNode> (*make)();
};
const Row rows[] = {
    { 0, 0, "serviceshortcutNode1.ccbi", "resource",
        [] {
            // openIslandServices in MainSceneEvents.cpp compares this name; with another one, a
            // tap would open the page for fights.
            return Ref<ShortcutNode>(make<ServiceShortcutNode>("islandService", std::vector { 201, 202, 203, 204, 205 }));
        } },
    { 1, 0, "serviceshortcutNode2.ccbi", "state",
        [] { return Ref<ShortcutNode>(make<ServiceShortcutNode>("fightService", supportTypes())); } },
    { 2, Building::Workshop, "propBuildShortcut.ccbi", "row_workshop",
        [] { return Ref<ShortcutNode>(make<SingleBuildShortcutNode>("propShortcut", PortSite::workshop, MainRequests::eventWorkshop)); } },
    { 3, Building::Research, "tecBuildShortcut.ccbi", "row_research",
        [] {
            return Ref<ShortcutNode>(make<TechnologyShortcutNode>("technologyShortcut", PortSite::research, MainRequests::eventLaboratory));
        } },
    { 4, Building::Shipyard, "chuanWuBuildShortcut.ccbi", "row_shipyard",
        [] {
            // Gets the type of building where the two rows above get a site, because there can be
            // several yards. The event then leaves the choice to findYard.
            return Ref<ShortcutNode>(make<MultiBuildShortcutNode>("chuanwuShortcut", Building::Shipyard, MainRequests::eventShipyard));
        } },
    { 5, 0, "buildShortcutNode.ccbi", "row_building", [] { return Ref<ShortcutNode>(make<BuildShortcutNode>("buildShortcut")); } },
    { 6, 0, "buildPlusShortcutNode.ccbi", "row_queue",
        [] { return Ref<ShortcutNode>(make<BuildingQueueShortNode>("buildQueueShortcut")); } },
};
// Must equal the index of the row for the building queue above, as initShortcutNode knows the row
// by it.
constexpr int queueRow = 6;

void place(ShortcutList& list, const Row& row)
{
    Ref<ShortcutNode> node = row.make();
    // If the layout can't be loaded, the row is left out and the other rows keep their indices.
    if (!node->init(row.layout))
        return;
    constexpr Point aboveCount { 37, 59 };
    constexpr float tileWidth = 70;
    nameIcon(*node, aboveCount, Global::translate(row.name), tileWidth);
    list.setShortcutNode(node, row.index);
}

// Makes the list at the left small enough to end above the menu, however many icons it shows.
void fitAboveMenu(Node& list)
{
    constexpr float usualScale = 0.93f, lowest = 230;
    // Icons hang below the list's origin, so their y is negative and the least one is the lowest.
    // Hidden icons don't count.
    float last = 0;
    for (const Ref<Node>& icon : list.getChildren())
        if (icon->isVisible())
            last = std::min(last, icon->getPositionY());
    // Solves position + last * scale = lowest. With the list at 690 and the last icon at -600,
    // this gives -460 / -600, about 0.77; with -400 it would be 1.15, so 0.93 stays. The test for
    // last < 0 also avoids a division by zero when no icon is visible.
    list.setScale(last < 0 ? std::min(usualScale, (lowest - list.getPositionY()) / last) : usualScale);
}

} // namespace

void MainScene::initShortcutNode()
{
    Island& island = *Global::player->getIsland();
    m_shortcuts = ShortcutList::create();
    // A row for a building needs at least one such building on the island. The row for another
    // queue is offered only while the player has fewer than the most he can have.
    for (const Row& row : rows)
        if ((!row.buildingType || !island.getBuildingByType(row.buildingType).empty())
            && (row.index != queueRow || island.getBuildingProcessNum() < PortRules::mostBuildQueues))
            place(*m_shortcuts, row);
    m_shortcuts->setPosition(TransMaker::transPoint(566, 750, 1));
    m_shortcuts->setScale(0.93f); // so that all rows end above the menu
    m_root->addChild(m_shortcuts);
    // Deals with a push that came before this list existed. The flag is read and cleared in one
    // step, so the list isn't opened for the same push twice.
    if (Global::hasNewPushToDealWith.exchange(false))
        m_shortcuts->open();
}

// Called for a building that has just been finished or replaced
void MainScene::addBuildingShortcut(int buildingType)
{
    // A refit yard has no row of its own and counts for that of the shipyards.
    if (buildingType == Building::RefitYard)
        buildingType = Building::Shipyard;
    for (const Row& row : rows) {
        if (!row.buildingType || row.buildingType != buildingType || Global::player->getIsland()->getBuildingByType(buildingType).empty())
            continue;
        // The node made here serves only to give its name and isn't added. If the list already has
        // a node of that name, it is shown and the list isn't opened; only a new row opens it.
        auto name = row.make()->getName();
        if (ShortcutNode* node = m_shortcuts->getNodeByName(name))
            return node->show();
        place(*m_shortcuts, row);
        m_shortcuts->open();
    }
}

void MainScene::resetNodeList()
{
    // The method can be called again on the same screen: the old list goes first, or both would be
    // seen on top of each other.
    if (m_nodeList)
        m_nodeList->removeFromParent();
    m_nodeList = ListNode::create();
    m_nodeList->setPosition(TransMaker::transPoint(3, 690, 1));
    m_root->addChild(m_nodeList);
    // Each icon has a fixed index, so one that is null or held back by the player's level doesn't
    // change the order of the rest.
    auto add = [this](int index, const Ref<ShortcutNode>& node) {
        if (node)
            m_nodeList->addNode(index, node);
    };
    add(0, named<QuickTaskNode>("icon_tasks"));
    add(1, named<SupportCenterNode>("support_center_title"));
    add(2, createNode<FleetActionNode>());
    add(3, createNode<AttackedShortcutNode>());
    add(4, createNode<CoverShortcutNode>());
    if (Global::player->getLevel() >= OpeningLevels::officers)
        add(5, named<OfficerBoxNode>("icon_officers"));
    add(6, named<DailyLottoNode>("icon_lottery"));
    add(7, named<EfficientNode>("efficient_promotions_title"));
    placeNodeList();
    // Asked last, when the icon for promotions is already in the list. If it shows or hides later,
    // its event leads to placeNodeList again.
    make<EfficientPromotionsHandler>()->getEfficientPromotionsFromServer();
}

// Called whenever an icon has come or gone
void MainScene::placeNodeList()
{
    // Must come first: the scale is worked out from the positions that this sets.
    m_nodeList->resetLocation();
    fitAboveMenu(*m_nodeList);
}

void MainScene::makeFloatingNodes()
{
    m_floating = Node::create();
    m_root->addChild(m_floating);
    // The order of the table becomes the order of the children, which placeFloatingNodes follows.
    for (auto [make, name] : floatingNodes)
        m_floating->addChild(make(name));
    Global::pushReinforcements(Global::player.get());
}

// Puts the visible icons over the port in rows, without gaps.
void MainScene::placeFloatingNodes()
{
    constexpr int nodesInRow = 4; // leaves room for the little helper at the right
    constexpr float distance = 100;
    constexpr Point first { 92, 234 }; // the first icon's place, beside the list at the left
    // Hides or shows the group as a whole. The icons are arranged even while it is hidden, so they
    // are in place when the port returns.
    m_floating->setVisible(isShown(Port));
    int count = 0;
    for (const Ref<Node>& child : m_floating->getChildren()) {
        auto* node = as<ShortcutNode>(child);
        // Each icon is refreshed before it is counted, because the first place depends on how many
        // are visible in all. The cast holds since makeFloatingNodes adds only ShortcutNodes.
        node->show();
        count += node->isVisible();
    }
    // Three icons start at place 1 and stand at x = 192, 292 and 392. Six start at place 0: four
    // from 92 to 392 at y = 234, then two at 92 and 192 in the row above, y = 334.
    int place = std::max(0, nodesInRow - count); // if there is only one row, it ends at the little helper
    for (const Ref<Node>& node : m_floating->getChildren()) {
        node->setPosition(
            first + Point { distance * static_cast<float>(place % nodesInRow), distance * static_cast<float>(place / nodesInRow) });
        // A hidden icon doesn't use up its place, so the next visible one gets the same position
        // and no gap is left.
        place += node->isVisible();
    }
}
