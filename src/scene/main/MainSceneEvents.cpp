// What the rest of the game asks of the main screen over the event bus.

#include "client/IoBuffer.h"
#include "decor/ScrollView.h"
#include "engine/base/Values.h"
#include "game/boss/PersonalBossDataManager.h"
#include "game/building/BuildHandler.h"
#include "game/building/BuildingChoice.h"
#include "game/building/BuildingSite.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "game/login/RoleHandler.h"
#include "game/main/OnlineRewardHandler.h"
#include "game/main/ReinforcementsHandler.h"
#include "game/shop/CheapGiftPacks_Manager.h"
#include "game/shop/QuartermasterSystem.h"
#include "game/shop/VIPDailyAndWeeklyPackageDataManager.h"
#include "game/task/GuideManager.h"
#include "sample/building/Building.h"
#include "sample/building/PropBuilding.h"
#include "sample/island/Island.h"
#include "sample/island/PlayerEvent.h"
#include "sample/role/FriendEvent.h"
#include "sample/role/Player.h"
#include "scene/building/LabSkillScene.h"
#include "scene/fleet/CoverBorder.h"
#include "scene/fleet/DefenceFleetSetting.h"
#include "scene/login/GameVerificationScene.h"
#include "scene/main/CurrencyNumber.h"
#include "scene/main/FleetShortcuts.h"
#include "scene/main/GiftNodes.h"
#include "scene/main/MainScene.h"
#include "scene/main/Marquee.h"
#include "scene/main/OnlineRewards.h"
#include "scene/main/ShortcutList.h"
#include "scene/map/AttackedBorder.h"
#include "scene/map/MoveIslandScene.h"
#include "scene/port/IslandStateScene.h"
#include "scene/shop/ChangeNameScene.h"
#include "scene/shop/CheapGiftPacks.h"
#include "scene/shop/DailyDiscount.h"
#include "scene/social/PlayerInfoScene.h"
#include "scene/task/TaskScene.h"
#include "ui/ListNode.h"

#include <algorithm>
#include <map>

using namespace engine;

namespace {

using Open = ScreenOpening;

template <auto choose> Ref<Node> openIslandState(Object*)
{
    Ref<IslandStateScene> screen = IslandStateScene::create();
    (screen.get()->*choose)();
    return screen;
}
template <class Screen> Ref<Node> create(Object*) { return Screen::create(); }

// What brings resources stands on the first page.
Ref<Node> openIslandServices(Object* row)
{
    auto* tapped = as<ShortcutNode>(row);
    return tapped && tapped->getName() == "islandService" ? openIslandState<&IslandStateScene::choiceResource>(row)
                                                          : openIslandState<&IslandStateScene::choiceState>(row);
}

// Screens that open on an event
const std::map<int, ScreenOpening> screens {
    { 1075, { "TaskScene::create", [](Object*) { return Ref<Node>(TaskScene::create()); } } },
    { 1077, { "IslandStateScene::choiceState", openIslandServices } },
    { 1088, { "IslandStateScene::choiceBuilding", openIslandState<&IslandStateScene::choiceBuilding> } },
    { 1095, { "MoveIslandScene::init", create<MoveIslandScene>, Open::ZoomIn, Open::OnMain, 100, 20001 } },
    { 1105,
        { "FleetSetting::choiceRepair", &DefenceFleetSetting::create<FleetSetting::RepairTab>, Open::SlideUp, Open::OnScene, 100, 30002 } },
    { 1129, { "DailyScene" } },
    { 1136,
        { "FleetSetting::choiceDispatch", &DefenceFleetSetting::create<FleetSetting::DispatchTab>, Open::SlideUp, Open::OnMain, 100,
            30002 } },
    { 1138, { "AttackedBorder::create", create<AttackedBorder>, Open::ZoomIn, Open::OnMain, 100, 30012 } },
    { 1170, { "CoverBorder::create", [](Object*) -> Ref<Node> { return CoverBorder::create(); }, Open::ZoomIn, Open::OnMain, 100, 30012 } },
    { 1237, { "LabSkillScene::create", create<LabSkillScene>, Open::SlideUp, Open::OnScene } },
    { 1267, { "DailyLotto" } },
    { 1279,
        { "DailyDiscount::create", [](Object*) { return Ref<Node>(DailyDiscount::create()); }, Open::SlideUp, Open::OnMain, 100, 30004 } },
    { GameVerificationManager::eventDemanded,
        { "GameVerificationScene::create", &GameVerificationScene::create, Open::AtOnce, Open::OnScene, 99999, 30004 } },
    { 1295, { "OnlineRewards::create", create<OnlineRewards>, Open::ZoomIn, Open::OnMain, 100, 30004 } },
    { 1306,
        { "ChangeNameScene::init",
            [](Object* handle) { return Ref<Node>(ChangeNameScene::create(Ref<ChangeNameHandle>(as<ChangeNameHandle>(handle)))); },
            Open::AtOnce, Open::OnScene } },
    { 1948, { "SupportCenterScene" } },
    { 2958, { "DailyLuckLottoROA" } },
    { 3065, { "CheapGiftPacks::create", create<CheapGiftPacks>, Open::ZoomIn, Open::OnScene } },
};
constexpr ScreenOpening playerInfo { "PlayerInfoScene::create", create<PlayerInfoScene>, Open::SlideUp, Open::OnScene, 100, 30009 };
constexpr ScreenOpening playerSkills { "PlayerInfoScene::choiceSkill",
    [](Object*) { return Ref<Node>(PlayerInfoScene::createWithSkills()); }, Open::SlideUp, Open::OnScene, 100, 30009 };

constexpr int workshopSite = 5;
constexpr int researchSite = 2;
constexpr int firstYardSite = 10;

void openProduction(const char* screen, int site, int type)
{
    auto which = make<BuildingSite>(site, type, true);
    openScreen(screen, which.get());
}

int findYard()
{
    Ref<Building> yard = BuildingChoice::idleFirst(Building::Shipyard);
    return yard ? yard->getIndex() : firstYardSite;
}

constexpr int whisperMark = 81;
constexpr int allianceChatMark = 80;
constexpr int allianceMark = 201; // of the menu's first page

} // namespace

void MainScene::change(Object* source, int code)
{
    if (auto found = screens.find(code); found != screens.end())
        return openScreen(found->second, source);
    switch (code) {
    case LoginHandle::eventLoaded:
        Global::hasCreatedMainScene = true;
        [[fallthrough]];
    case Player::eventChanged:
        flush();
        return placeFloatingNodes();
    case Player::eventLevelUp:
        return flush();
    case Island::eventResources:
    case Player::eventGems:
    case Player::eventMoney:
        return flushRescoure();
    case 1028:
        return flushActive();
    case 1052: // mails came or went
    case 1053:
    case 1054:
        return checkMail();
    case 1060:
    case 1065:
    case 2943:
        return openPortPanel();
    case 1280:
        return showView(Port);
    case 1066:
        return openIslandPanel();
    case 1067:
        return openWorldPanel();
    case 1085:
        return openProduction("PropBuildingScene", workshopSite, Building::Workshop);
    case 1086:
    case 1101:
        return openProduction("TechnologyScene", researchSite, Building::Research);
    case 1087:
        return openProduction("ChuanWuScene", findYard(), Building::Shipyard);
    case 1112:
        ::openScreen("OptBindAccountScene");
        return;
    case Island::eventNewDay:
        return Global::player->setEnergyCount(0);
    case 1090:
        return askQuietly(1010, 232, 1000);
    case 1092:
        return needBuyBuildQueue();
    case 1098: // damaged ships
    case PlayerEvent::eventAdded:
        return showFleetMark();
    case 1102:
        return openOnceASecond(playerInfo);
    case 1103:
        return openOnceASecond(playerSkills);
    case FleetActionNode::eventHidden:
    case FleetActionNode::eventShown:
    case 1192:
    case 1193:
    case 1290:
    case 1291:
        return m_nodeList->resetLocation();
    case BuildHandler::eventQueueFull:
        return offerVip();
    case 1214:
    case 1215:
        return setShown({ whisperMark }, code == 1214);
    case 1259:
    case 1260:
        return setShown({ allianceChatMark }, code == 1259);
    case 1228:
    case 1254:
        return flushWarn();
    case 1328: // something waits in the alliance
        if (auto* waiting = as<Integer>(source))
            m_menuPage->getChildByTag(allianceMark)->setVisible(waiting->value != 0 || Global::player->getIsInvitedByAlliance());
        return;
    case 1238:
    case 1257:
    case Player::eventVipLevel:
        return showRechargeMark();
    case 1244:
    case 2946: {
        auto* news = as<client::IoBuffer>(source);
        if (!news)
            return;
        bool isGain = news->readBoolean();
        return CurrencyNumber::show(code == 1244 ? CurrencyNumber::Gems : CurrencyNumber::HonourCoins, isGain, news->readInt());
    }
    case Island::eventMinute:
        return showSystemTimes();
    case 1281: // offers came or went
    case 1282:
    case OnlineRewardHandler::eventTaken:
    case ReinforcementsHandler::eventNoMore:
    case CountdownNode::eventEnded:
    case CheapGiftPacks_Manager::eventOver:
    case CheapGiftPacks_Manager::eventOffered:
    case VIPDailyAndWeeklyPackageDataManager::eventBought:
    case VIPDailyAndWeeklyPackageDataManager::eventDaily:
    case QuartermasterSystem::eventQuartermaster:
    case QuartermasterSystem::eventHonourOpen:
    case Player::eventQuartermaster:
    case PersonalBossDataManager::eventAppeared:
    case FriendEvent::eventChanged:
    case FriendEvent::eventAdded:
        return placeFloatingNodes();
    case 1294:
        return recommendBinding(Global::bindReasonText, "confirm", Global::bindType == 2);
    case RoleHandler::eventNamed:
        Global::guideFristOpenRef = true;
        return showGuideAwardTips();
    case 2730: {
        constexpr int daily = 1;
        auto tab = make<Integer>(daily);
        ::openScreen("RechargeBorder");
        ::openScreen("VipPackages", tab.get());
        return;
    }
    case 1298:
        if (!Global::player->getIsRoleCreated() && GuideManager::checkGuide())
            ::openScreen("CreateRoleScene", this);
        else
            ::openScreen("MainScene"); // with all that the tutorial has hidden
        return;
    case 1299:
    case 1300:
        return setVisible(code == 1299);
    case 1301:
        return Marquee::show(*this, textOf(source), { 0, 960 });
    case 1319:
        Global::hasNewPushToDealWith = false;
        return m_shortcuts->open();
    case 1322:
        return createReinforcements(false);
    case 1952:
        return createGuideAni();
    case 2061:
        return createLevelUpAction();
    case 2064:
        return createProsperousNode();
    case 2072:
    case 2073:
        return makeHead();
    case 2724:
        showView(World);
        return addPromptMsg(Global::translate("spy_goto_worldscene_tip"), { 320, 766 });
    case 2727:
        return openCommonEffect(Banner::Level);
    case 2728:
        return openCommonEffect(Banner::Advance);
    case 2729:
        return openCommonEffect(Banner::Reinforce);
    }
}

void MainScene::changeI(Object* source, int code, int value)
{
    if (code == 1104)
        return openProduction("ChuanWuScene", value, Building::Shipyard);
    if (auto found = screens.find(code); found != screens.end())
        return openScreen(found->second, source);
    if (code == Player::eventEnergy)
        flushActive();
    if (code == 2062)
        m_powerTip.showWaiting();
}

// The tutorial scrolls to a button.
void MainScene::changeII(Object*, int code, int x, int y)
{
    if (code != 1082 || !isVisible())
        return;
    Point least = m_menu->getMinContainerOffset();
    Point most = m_menu->getMaxContainerOffset();
    m_menu->setContentOffset({ std::clamp(static_cast<float>(x), least.x, most.x), std::clamp(static_cast<float>(y), least.y, most.y) });
}

void MainScene::changeO(Object* source, int code, Object* object)
{
    if (auto found = screens.find(code); found != screens.end())
        return openScreen(found->second, source);
    auto* building = as<Building>(object);
    switch (code) {
    case 250:
        return leaveAsLoggedInElsewhere(textOf(object));
    case Building::eventFinished:
        if (building) {
            Global::cancelBuildNotice(building);
            addBuildingShortcut(building->getType());
        }
        return;
    case BuildHandler::eventConverted:
        if (building)
            addBuildingShortcut(building->getType());
        return;
    case 1055:
        return checkMail();
    case PlayerEvent::eventAdded:
    case PlayerEvent::eventRemoved:
        return showFleetMark();
    case Island::eventQueueFull:
        return tellFullQueue(textOf(object));
    case 1326:
        if (auto* news = as<client::IoBuffer>(object))
            m_powerTip.update(*news);
        return createProsperousNode();
    }
}

void MainScene::changeOO(Object* source, int code, Object* first, Object* second)
{
    auto* isGain = as<Bool>(first);
    auto* amount = as<Integer>(second);
    if ((code == 1244 || code == 2946) && isGain && amount)
        return CurrencyNumber::show(code == 1244 ? CurrencyNumber::Gems : CurrencyNumber::HonourCoins, isGain->value, amount->value);
    auto* building = as<PropBuilding>(source);
    if (code == Produce::eventDelivered && building && building->getType() == Building::Shipyard)
        Global::globalListenerList->change(this, PlayerEvent::eventArrived);
}

void MainScene::changePP(Object*, int, Point& from, Point& to) { createGetAwardAni(from, to); }
