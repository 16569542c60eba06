// What floats around the view: the island's shortcuts, fleets, gifts and offers.

#include "client/ClientHelpers.h"
#include "engine/base/Log.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/core/Global.h"
#include "game/task/GuideManager.h"
#include "kit/TransMaker.h"
#include "sample/role/Player.h"
#include "scene/main/FleetShortcuts.h"
#include "scene/main/GiftNodes.h"
#include "scene/main/IslandShortcuts.h"
#include "scene/main/MainScene.h"
#include "scene/main/OfferNodes.h"
#include "scene/main/ShortcutList.h"
#include "scene/main/TaskNodes.h"
#include "ui/ListNode.h"

using namespace engine;

namespace {

constexpr int discountTag = 1000;
constexpr int onlineRewardsTag = 1001;
constexpr int reinforcementsTag = 1002;
constexpr int giftPackTag = 1003;
constexpr int recruitTag = 1004;
constexpr int bossTag = 1005;
constexpr int quartermasterTag = 1006;

constexpr int workshopSite = 5;
constexpr int researchSite = 2;

// A row of the island's list, and the building without which it isn't there
struct Row {
    int index;
    int buildingType; // 0: always there
    const char* layout;
    Ref<ShortcutNode> (*make)();
};
const Row rows[] = {
    { 0, 0, "serviceshortcutNode1.ccbi",
        [] {
            return Ref<ShortcutNode>(make<ServiceShortcutNode>("islandService", std::vector { 201, 202, 203, 204, 205 }));
        } },
    { 1, 0, "serviceshortcutNode2.ccbi",
        [] {
            return Ref<ShortcutNode>(make<ServiceShortcutNode>("fightService", std::vector { 206, 207, 227, 209, 1001, 1002, 1003, 1004 }));
        } },
    { 2, Building::Workshop, "propBuildShortcut.ccbi",
        [] { return Ref<ShortcutNode>(make<SingleBuildShortcutNode>("propShortcut", workshopSite, 1085)); } },
    { 3, Building::Research, "tecBuildShortcut.ccbi",
        [] { return Ref<ShortcutNode>(make<TechnologyShortcutNode>("technologyShortcut", researchSite, 1086)); } },
    { 4, Building::Shipyard, "chuanWuBuildShortcut.ccbi",
        [] { return Ref<ShortcutNode>(make<MultiBuildShortcutNode>("chuanwuShortcut", Building::Shipyard, 1087)); } },
    { 5, 0, "buildShortcutNode.ccbi", [] { return Ref<ShortcutNode>(make<BuildShortcutNode>("buildShortcut")); } },
    { 6, 0, "buildPlusShortcutNode.ccbi", [] { return Ref<ShortcutNode>(make<BuildingQueueShortNode>("buildQueueShortcut")); } },
};
constexpr int queueRow = 6;

void place(ShortcutList& list, const Row& row)
{
    Ref<ShortcutNode> node = row.make();
    if (node->init(row.layout))
        list.setShortcutNode(node, row.index);
}

} // namespace

void MainScene::initShortcutNode()
{
    Island& island = *Global::player->getIsland();
    m_shortcuts = ShortcutList::create();
    for (const Row& row : rows)
        if ((!row.buildingType || !island.getBuildingByType(row.buildingType).empty())
            && (row.index != queueRow || island.getBuildingProcessNum() < Island::mostBuildingProcesses))
            place(*m_shortcuts, row);
    m_shortcuts->setPosition(TransMaker::transPoint(562, 748, 1));
    m_root->addChild(m_shortcuts);
    if (Global::hasNewPushToDealWith.exchange(false))
        m_shortcuts->open();
}

// For a building that has just been finished or replaced
void MainScene::addBuildingShortcut(int buildingType)
{
    if (buildingType == Building::RefitYard)
        buildingType = Building::Shipyard;
    for (const Row& row : rows) {
        if (!row.buildingType || row.buildingType != buildingType || Global::player->getIsland()->getBuildingByType(buildingType).empty())
            continue;
        auto name = row.make()->getName();
        if (ShortcutNode* node = m_shortcuts->getNodeByName(name))
            return node->show();
        place(*m_shortcuts, row);
        m_shortcuts->open();
    }
}

void MainScene::resetNodeList()
{
    if (m_nodeList)
        m_nodeList->removeFromParent();
    m_nodeList = ListNode::create();
    m_nodeList->setPosition(TransMaker::transPoint(3, 690, 1));
    m_root->addChild(m_nodeList);
    auto add = [this]<class T>(int index, Ref<T> node) {
        if (node)
            m_nodeList->addNode(index, node);
    };
    add(0, createNode<QuickTaskNode>());
    add(1, createNode<SupportCenterNode>());
    add(2, createNode<FleetActionNode>());
    add(3, createNode<AttackedShortcutNode>());
    add(4, createNode<CoverShortcutNode>());
    constexpr int officersFrom = 10;
    if (Global::player->getLevel() >= officersFrom)
        add(5, createNode<OfficerBoxNode>());
    add(7, createNode<EfficientNode>());
    make<EfficientPromotionsHandler>()->getEfficientPromotionsFromServer();
}

void MainScene::makeFloatingNodes()
{
    m_root->addChild(createNode<DailyDiscountNode>(), 0, discountTag);
    m_root->addChild(createNode<OnLineRewardsNode>(), 0, onlineRewardsTag);
    m_root->addChild(createNode<ReinforcementsNode>(), 10, reinforcementsTag);
    m_root->addChild(createNode<CheapGiftPacksNode>(), 0, giftPackTag);
    m_root->addChild(createNode<LotteryRecruitNode>(), 0, recruitTag);
    m_root->addChild(createNode<PersonalBossNode>(), 0, bossTag);
    m_root->addChild(createNode<QuartermasterNode>(), 0, quartermasterTag);
    Global::pushReinforcements(Global::player.get());
    for (const char* later :
        { "VIPDailyAndWeeklyPackageDataManager::getVipSpecialDailyCanBuy", "FriendEventNode::create", "debuffNode::create" })
        pending(later);
}

// Side by side, without gaps, whatever is there now. They belong to the port.
void MainScene::placeFloatingNodes()
{
    constexpr float first = 20;
    constexpr float distance = 100;
    constexpr float height = 234;
    float x = first;
    for (int tag : { onlineRewardsTag, reinforcementsTag, discountTag, giftPackTag, recruitTag, bossTag, quartermasterTag }) {
        auto* node = m_root->getChildByTag<CountdownNode>(tag);
        if (!node)
            continue;
        if (isShown(Port))
            node->show();
        else
            node->hideNode();
        node->setPosition(x, height);
        if (node->isVisible())
            x += distance;
    }
}
