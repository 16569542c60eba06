// Handles the events that concern the main screen.

#include "client/IoBuffer.h"
#include "common/PortSite.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/OnTop.h"
#include "dialogs/ZOrder.h"
#include "engine/base/Values.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/alliance/Alliance.h"
#include "game/alliance/AllianceMembership.h"
#include "game/boss/PersonalBossDataManager.h"
#include "game/building/BuildHandler.h"
#include "game/building/BuildingChoice.h"
#include "game/building/BuildingSite.h"
#include "game/chat/MessagePort.h"
#include "game/core/Command.h"
#include "game/core/GameDataPushHandle.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/fleet/FleetHandler.h"
#include "game/guide/GuideManager.h"
#include "game/guide/LottoManager.h"
#include "game/login/LoginHandle.h"
#include "game/login/RoleHandler.h"
#include "game/mail/EmailHandler.h"
#include "game/mail/EmailPort.h"
#include "game/main/MainRequests.h"
#include "game/main/OnlineRewardHandler.h"
#include "game/main/PlayerPushes.h"
#include "game/main/ReinforcementsHandler.h"
#include "game/main/ServerNews.h"
#include "game/reward/DailyRewardHandler.h"
#include "game/settings/HeadHandler.h"
#include "game/settings/OptionHandler.h"
#include "game/shop/ChangeNameHandle.h"
#include "game/shop/CheapGiftPacks_Manager.h"
#include "game/shop/FirstRechargeHandler.h"
#include "game/shop/IslandMoveHandle.h"
#include "game/shop/QuartermasterSystem.h"
#include "game/shop/ServerCashier.h"
#include "game/shop/VIPDailyAndWeeklyPackageDataManager.h"
#include "sample/building/Building.h"
#include "sample/building/PropBuilding.h"
#include "sample/island/Island.h"
#include "sample/island/PlayerEvent.h"
#include "sample/role/FriendEvent.h"
#include "sample/role/Player.h"
#include "scene/battle/FightScene.h"
#include "scene/building/LabSkillScene.h"
#include "scene/fleet/CoverBorder.h"
#include "scene/fleet/DefenceFleetSetting.h"
#include "scene/login/GameVerificationScene.h"
#include "scene/main/CurrencyNumber.h"
#include "scene/main/FleetShortcuts.h"
#include "scene/main/GiftNodes.h"
#include "scene/main/IslandShortcuts.h"
#include "scene/main/MainScene.h"
#include "scene/main/OfferNodes.h"
#include "scene/main/OnlineRewards.h"
#include "scene/main/ShortcutList.h"
#include "scene/main/TaskNodes.h"
#include "scene/map/AttackedBorder.h"
#include "scene/port/IslandScene.h"
#include "scene/port/IslandStateScene.h"
#include "scene/shop/CheapGiftPacks.h"
#include "scene/shop/DailyDiscount.h"
#include "scene/shop/RechargeBorder.h"
#include "scene/social/PlayerInfoScene.h"
#include "scene/task/TaskScene.h"

#include <algorithm>
#include <map>

using namespace engine;

namespace {

// Turns the events that reach the main screen into opened screens, refreshed parts of the view and
// requests to the server. The change methods differ in the arguments that come with the code.
// Those for a plain event, for one number and for one object look the code up in `screens` first
// and go on to their own cases only if it isn't there; a code found in neither place is ignored.
// The handlers do little work themselves: they call methods of MainScene, which read the player,
// the island or the news that came along.
template <auto choose> Ref<Node> openIslandState(Object*)
{
    // The Ref holds the new screen while `choose`, a member function fixed at compile time,
    // selects the page on it. So each page gets a function of its own that fits the plain `make`
    // pointer of the table below.
    Ref<IslandStateScene> screen = IslandStateScene::create();
    (screen.get()->*choose)();
    return screen;
}

// Opens the page for the icon that was tapped: services that bring resources, or those for fights.
Ref<Node> openIslandServices(Object* row)
{
    // The name must match the one that the first row gets in MainSceneNodes.cpp. A source that
    // isn't a ShortcutNode, or a row with another name such as "fightService", leads to
    // choiceState.
    auto* tapped = as<ShortcutNode>(row);
    return tapped && tapped->getName() == "islandService" ? openIslandState<&IslandStateScene::choiceResource>(row)
                                                          : openIslandState<&IslandStateScene::choiceState>(row);
}

// Screens by the event that opens them
const std::map<int, ScreenOpening> screens {
    { QuickTaskNode::eventOpen, { .make = createScreen<TaskScene> } },
    { ServiceShortcutNode::eventTapped, { .make = openIslandServices } },
    { MainRequests::eventBuildings, { .make = openIslandState<&IslandStateScene::choiceBuilding>, .place = ScreenOpening::OnScene } },
    { IslandMoveByLocationHandle::eventChoose, { .name = "MoveIslandScene" } },
    { MainRequests::eventRepair,
        { .make = DefenceFleetSetting::create<FleetSetting::RepairTab>, .place = ScreenOpening::OnScene, .tag = 30002 } },
    { DailyAwardNode::eventOpen, { .name = "DailyScene" } },
    { MainRequests::eventFleets, { .make = DefenceFleetSetting::create<FleetSetting::DispatchTab>, .tag = 30002 } },
    { AttackedShortcutNode::eventOpen, { .make = createScreen<AttackedBorder>, .way = ScreenOpening::ZoomIn, .tag = 30012 } },
    { CoverShortcutNode::eventOpen, { .make = createScreen<CoverBorder>, .way = ScreenOpening::ZoomIn, .tag = 30012 } },
    { MainRequests::eventLabSkills, { .make = createScreen<LabSkillScene>, .place = ScreenOpening::OnScene } },
    { DailyDiscountNode::eventOpen, { .make = createScreen<DailyDiscount>, .tag = 30004 } },
    { GameVerificationManager::eventDemanded,
        { .make = GameVerificationScene::create,
            .way = ScreenOpening::AtOnce,
            .place = ScreenOpening::OnScene,
            .zOrder = ZOrder::dialogs,
            .tag = 30004 } },
    { OnLineRewardsNode::eventOpen, { .make = createScreen<OnlineRewards>, .way = ScreenOpening::ZoomIn, .tag = 30004 } },
    { ChangeNameHandle::eventAsk, { .name = "ChangeNameScene" } },
    { SupportCenterNode::eventOpen, { .name = "SupportCenterScene" } },
    { ServerCashier::eventBindAccount, { .name = "OptBindAccountScene" } },
    { LotteryRecruitNode::eventOpen, { .name = "DailyLuckLottoROA" } },
    { CheapGiftPacksNode::eventOpen,
        { .make = createScreen<CheapGiftPacks>, .way = ScreenOpening::ZoomIn, .place = ScreenOpening::OnScene } },
};
// The player's two pages stand outside the table because they are opened through openOnceASecond,
// while an entry of the table goes straight to openScreen. Both have the same tag, 30009, as they
// are the same kind of screen.
constexpr ScreenOpening playerInfo { .make = createScreen<PlayerInfoScene>, .place = ScreenOpening::OnScene, .tag = 30009 };
constexpr ScreenOpening playerSkills {
    .make = [](Object*) -> Ref<Node> { return PlayerInfoScene::createWithSkills(); }, .place = ScreenOpening::OnScene, .tag = 30009
};

// Workshop, laboratory and shipyards go through here, so that the last argument is the same for
// all of them.
void openProduction(const char* screen, int site, int type) { openBuilding(screen, site, type, true); }

int findYard()
{
    // The events for the shipyard in change() name no yard, so one is chosen here. If there is
    // none to choose, the first yard's site is used, and the caller gets an index in either case.
    Ref<Building> yard = BuildingChoice::idleFirst(Building::Shipyard);
    return yard ? yard->getIndex() : PortSite::firstYard;
}

} // namespace

// The table is searched before the switch, so a code that had both an entry and a case would never
// reach its case. Two equal case labels don't compile, but nothing reports a code that stands in
// the table and in the switch, or twice in the table, where the second entry is dropped.
void MainScene::change(Object* source, int code)
{
    // The source goes along because openIslandServices has to see which row was tapped.
    if (auto found = screens.find(code); found != screens.end())
        return openScreen(found->second, source);
    switch (code) {
    case LoginHandle::eventLoaded:
        Global::hasCreatedMainScene = true;
        // Without this, a check that was under way when the connection broke would leave the flag
        // set, and checkMail would send no request again.
        m_isCheckingMail = false; // on the former connection, no answer comes any more
        // A login may have changed anything about the player, so it goes on with the full refresh
        // that a changed player gets.
        [[fallthrough]];
    case Player::eventChanged:
        flush();
        return placeFloatingNodes();
    case LoginHandle::eventPlayerReplaced: // other promotions may be on since the last login
        return make<EfficientPromotionsHandler>()->getEfficientPromotionsFromServer();
    case Player::eventLevelUp:
        return flush();
    case Island::eventResources:
    case Player::eventGems:
    case Player::eventMoney:
        return flushRescoure();
    case PlayerPushes::eventEnergy:
        return flushActive();
    // These events only cause a question to the server. The mark on the mail button changes later,
    // when action() gets the answer.
    case EmailPort::eventRemoved:
    case EmailHandler::eventCleared:
    case EmailPort::eventChanged:
        return checkMail();
    case IslandScene::eventToPort:
    case MainRequests::eventPort:
    case MainRequests::eventFeast:
        return openPortPanel();
    case GuideManager::eventShowPort:
        return showView(Port);
    case MainRequests::eventIsland:
        return openIslandPanel();
    case MainRequests::eventWorld:
        return openWorldPanel();
    case MainRequests::eventWorkshop:
        return openProduction("PropBuildingScene", PortSite::workshop, Building::Workshop);
    case MainRequests::eventLaboratory:
    case MainRequests::eventResearch:
        return openProduction("TechnologyScene", PortSite::research, Building::Research);
    case MainRequests::eventShipyard:
        // This event carries no yard, so findYard picks one. A tap on a certain yard comes as
        // eventYard through changeI, with the site as its number.
        return openProduction("ChuanWuScene", findYard(), Building::Shipyard);
    case MainRequests::eventCommand232:
        // Nothing waits for this answer: action() takes up only the id of the mail check, 2003,
        // and returns for 1000.
        return askQuietly(ServerPort::player, command(PlayerRequest::Command232), 1000);
    case BuildingQueueShortNode::eventOpen:
        return needBuyBuildQueue();
    case FleetHandler::eventDamagedShips:
    case PlayerEvent::eventAdded:
        return showFleetMark();
    case MainRequests::eventCommander:
        return openOnceASecond(playerInfo);
    case MainRequests::eventCommanderSkills:
        return openOnceASecond(playerSkills);
    case DailyLottoNode::eventOpen:
        return LottoManager::openLotto();
    // An icon of the list at the left has come or gone. The others must move together or apart,
    // and the list's scale depends on how far down the last visible one stands.
    case FleetActionNode::eventHidden:
    case FleetActionNode::eventShown:
    case EfficientNode::eventShown:
    case EfficientNode::eventHidden:
    case DailyLottoNode::eventShown:
    case DailyLottoNode::eventHidden:
        return placeNodeList();
    case BuildHandler::eventQueueFull:
        return offerVip();
    case MessagePort::eventMessage:
        // A source of another type leaves the line that is shown as it is.
        if (const auto* message = as<Message>(source))
            showChatLine(*message);
        return;
    case MessagePort::eventLatest:
    case Alliance::eventLeft: // the line may be the former alliance's
        return showChatLine();
    // New and read messages are handled alike, since showChatMarks takes the present counts from
    // the player and keeps none of its own.
    case MessagePort::eventWhisper:
    case MessagePort::eventWhispersRead:
    case MessagePort::eventAlliance:
    case MessagePort::eventAllianceRead:
        return showChatMarks();
    case OptionHandler::eventHorns:
        return showHorns();
    case AllianceMembership::eventNotInvited:
    case AllianceMembership::eventInvitations:
        return flushWarn();
    case PlayerPushes::eventMonthCard:
    case FirstRechargeHandler::eventMark:
    case Player::eventVipLevel:
    case VIPDailyAndWeeklyPackageDataManager::eventRestrictedBought:
    case VIPDailyAndWeeklyPackageDataManager::eventWeekly:
    case VIPDailyAndWeeklyPackageDataManager::eventFreeTaken:
        return showRechargeMark();
    // Unlike the group above, these two can also change which icons float over the port, so the
    // icons are placed again after the mark.
    case VIPDailyAndWeeklyPackageDataManager::eventBought:
    case VIPDailyAndWeeklyPackageDataManager::eventDaily:
        showRechargeMark();
        return placeFloatingNodes();
    case PlayerPushes::eventGems:
    case PlayerPushes::eventHonourCoins: {
        auto* news = as<client::IoBuffer>(source);
        // News of another type is dropped before anything is read from it.
        if (!news)
            return;
        // Reading moves on through the buffer, so the flag has to be taken before the amount. It
        // is read in a statement of its own because C++ doesn't fix the order in which a call's
        // arguments are evaluated.
        bool isGain = news->readBoolean();
        return CurrencyNumber::show(
            code == PlayerPushes::eventGems ? CurrencyNumber::Gems : CurrencyNumber::HonourCoins, isGain, news->readInt());
    }
    case Island::eventMinute:
        DailyRewardHandler::renewTasks();
        showRechargeMark(); // a new day brings other packages
        return showSystemTimes();
    // What these events have in common is that a floating icon may appear or vanish.
    // placeFloatingNodes asks each icon anew, so the code itself needn't be passed on.
    case PlayerPushes::eventDailyDiscounts:
    case PlayerPushes::eventLimitedAwards:
    case MainRequests::eventOnlineReward:
    case OnlineRewardHandler::eventTaken:
    case ReinforcementsHandler::eventNoMore:
    case CountdownNode::eventEnded:
    case CheapGiftPacks_Manager::eventOver:
    case CheapGiftPacks_Manager::eventOffered:
    case QuartermasterSystem::eventQuartermaster:
    case QuartermasterSystem::eventHonourOpen:
    case Player::eventQuartermaster:
    case Player::eventServices:
    case PersonalBossDataManager::eventAppeared:
    case FriendEvent::eventChanged:
    case FriendEvent::eventAdded:
        return placeFloatingNodes();
    case MainRequests::eventBindingReason:
        return recommendBinding(Global::bindReasonText, "confirm", Global::bindType == 2);
    case RoleHandler::eventNamed:
        Global::guideFristOpenRef = true;
        return showGuideAwardTips();
    case VipActivityNode::eventOpen: {
        constexpr int daily = 1;
        // The Ref keeps the number alive during the call, as openScreen gets only the bare
        // pointer. The leading :: is needed because the member openScreen, which takes a
        // ScreenOpening, hides the free function that takes a name.
        auto tab = make<Integer>(daily);
        ::openScreen("VipPackages", tab.get());
        return;
    }
    case GuideManager::eventOver:
        // checkGuide() is asked only if the player has no role yet. With a role, or if
        // checkGuide() says no, the main screen is opened again.
        if (!Global::player->getIsRoleCreated() && GuideManager::checkGuide())
            ::openScreen("CreateRoleScene", this);
        else
            ::openScreen("MainScene"); // the main screen is made anew, with all that the tutorial has hidden
        return;
    case FightScene::eventClosed:
    case FightScene::eventShown:
        // One line serves both events: the closed fight gives true and brings the main screen
        // back, the shown fight gives false and hides it.
        return setVisible(code == FightScene::eventClosed);
    case PlayerPushes::eventMarquee:
        return ServerNews::add(textOf(source));
    case Global::eventPushMessage:
        // The push is dealt with right here by opening the list. If the flag stayed set,
        // initShortcutNode would open the list once more when the next main screen is made.
        Global::hasNewPushToDealWith = false;
        return m_shortcuts->open();
    case ReinforcementsNode::eventOpen:
        return createReinforcements(false);
    case GuideManager::eventShowOpening:
        return createGuideAni();
    case PlayerPushes::eventLevelRises:
        return createLevelUpAction();
    case PlayerPushes::eventProsperity:
        return createProsperousNode();
    case HeadHandler::eventHead:
    case HeadHandler::eventFrame:
        return makeHead();
    case MainRequests::eventSpyTarget:
        // The view is changed first, so that the hint appears over the world to which it refers.
        showView(World);
        return addPromptMsg(Global::translate("spy_goto_worldscene_tip"));
    case MainRequests::eventLevelBanner:
        return openCommonEffect(Banner::Level);
    case MainRequests::eventRankBanner:
        return openCommonEffect(Banner::Advance);
    case MainRequests::eventReinforceBanner:
        return openCommonEffect(Banner::Reinforce);
    }
}

// The tests after the table are independent of each other, and a code that matches none of them
// has no effect.
void MainScene::changeI(Object* source, int code, int value)
{
    // Here `value` is the site of the yard that was meant, so findYard isn't needed as it is in
    // change().
    if (code == MainRequests::eventYard)
        return openProduction("ChuanWuScene", value, Building::Shipyard);
    if (auto found = screens.find(code); found != screens.end())
        return openScreen(found->second, source);
    if (code == Player::eventEnergy)
        flushActive();
    // RechargeBorder and CheapGiftPacks tell the player themselves what he has bought.
    if (code == CheapGiftPacks_Manager::eventBought && !onStage<RechargeBorder>() && !onStage<CheapGiftPacks>())
        showDialog("giftpacks_came", Global::translate("giftpacks_title"));
    // The figures for this tip come separately, with eventPower in changeO.
    if (code == MainRequests::eventPowerTip)
        m_powerTip.showWaiting();
}

// The tutorial scrolls the menu to a button.
void MainScene::changeII(Object*, int code, int x, int y)
{
    // While the screen is hidden, as during a fight, the wish to scroll is dropped and not made up
    // for later.
    if (code != GuideManager::eventScrollMenu || !isVisible())
        return;
    // The limits depend on the size of the content, so they are asked for each time. If x may run
    // from -400 to 0, for example, -500 becomes -400 and 30 becomes 0. std::clamp requires that
    // the lower limit isn't above the upper one.
    Point least = m_menu->getMinContainerOffset();
    Point most = m_menu->getMaxContainerOffset();
    m_menu->setContentOffset({ std::clamp(static_cast<float>(x), least.x, most.x), std::clamp(static_cast<float>(y), least.y, most.y) });
}

// The object beside the code is what the event is about: a building, a text or a buffer of news.
// `source` is used only for opening screens from the table.
void MainScene::changeO(Object* source, int code, Object* object)
{
    if (auto found = screens.find(code); found != screens.end())
        return openScreen(found->second, source);
    // Null for the events that bring something else, so the cases for buildings test it before
    // use.
    auto* building = as<Building>(object);
    switch (code) {
    case Building::eventFinished:
        if (building) {
            // The building is done, so the notice that was to announce it is withdrawn before its
            // row is added to the list at the right.
            Global::cancelBuildNotice(building);
            addBuildingShortcut(building->getType());
        }
        return;
    case BuildHandler::eventConverted:
        if (building)
            addBuildingShortcut(building->getType());
        return;
    case EmailPort::eventContent:
        return checkMail();
    case PlayerEvent::eventAdded:
    case PlayerEvent::eventRemoved:
        return showFleetMark();
    case Island::eventQueueFull:
        // The text to show comes with the event, as the object and not as the source.
        return tellFullQueue(textOf(object));
    case PlayerPushes::eventPower:
        if (auto* news = as<client::IoBuffer>(object))
            m_powerTip.update(*news);
        // Reached even if the object was no buffer: then the tip keeps its old figures, and only
        // the node for prosperity is made.
        return createProsperousNode();
    }
}

// Gems and coins of honour arrive here already unpacked, while change() reads the same two values
// from a buffer. Both ways end in CurrencyNumber::show.
void MainScene::changeOO(Object* source, int code, Object* first, Object* second)
{
    // Both casts must succeed before the amount is shown. If either gives null, the event passes
    // on to the test for deliveries and has no effect there unless it is one.
    auto* isGain = as<Bool>(first);
    auto* amount = as<Integer>(second);
    if ((code == PlayerPushes::eventGems || code == PlayerPushes::eventHonourCoins) && isGain && amount)
        return CurrencyNumber::show(
            code == PlayerPushes::eventGems ? CurrencyNumber::Gems : CurrencyNumber::HonourCoins, isGain->value, amount->value);
    // In this event the building is the source, not one of the two objects as in changeO.
    // Deliveries from other buildings than shipyards ask for no push.
    auto* building = as<PropBuilding>(source);
    if (code == Produce::eventDelivered && building && building->getType() == Building::Shipyard)
        fire(GameDataPushHandle::eventPushWanted, this);
}

// The code isn't looked at, so whatever event arrives with two points starts the animation from
// the first to the second.
void MainScene::changePP(Object*, int, Point& from, Point& to) { createGetAwardAni(from, to); }
