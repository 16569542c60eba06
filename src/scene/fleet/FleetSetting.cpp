/*
 * Runs the tabs, the fleet page and the energy purchases that the screens for sending fleets
 * share. The chosen ships live in one FleetChoicer, which the slots own and draw, so code that
 * changes the choicer redraws the slots and then calls fleetChanged() to let the derived screen
 * follow. Game events arrive in change() and changeO(), which refresh the parts that depend on
 * them or close the screen. init() has to build the slots and both other pages before choose() can
 * switch between them.
 */
#include "scene/fleet/FleetSetting.h"

#include "common/EnergyRules.h"
#include "common/FleetRules.h"
#include "common/ItemSid.h"
#include "common/MedalsAtSea.h"
#include "common/OpeningLevels.h"
#include "decor/BalancedLines.h"
#include "decor/GraySprite.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/text/Label.h"
#include "game/campaign/CampaignHandler.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/escort/ChargeDartHandler.h"
#include "game/fleet/FleetHandler.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerHandler.h"
#include "game/officer/OfficerSystem.h"
#include "sample/island/Island.h"
#include "scene/Tabs.h"
#include "scene/building/SpeedUp.h"
#include "scene/fleet/NoShips.h"
#include "scene/shop/UsePropBorder.h"
#include "ui/BobbingMark.h"
#include "ui/PlaceBehind.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int titleLabel = 1;
constexpr int tabMenu = 2;
constexpr int firstCaption = 3;
constexpr int damageMark = 11;
constexpr int fleetMark = 12;
constexpr int leaderPanel = 114;
constexpr const char* tabNames[] { "fleetCard", "dispatchCard", "repair" };
// Tags of the page on which the fleet is chosen.
constexpr int leadershipLabel = 1;
constexpr int capacityLabel = 2;
constexpr int bonusLabel = 24;
constexpr int sendCaption = 12;
constexpr int energyCost = 13;
// Looked up below the energyCost node, so it doesn't clash with leadershipLabel, which has the
// same number but lies directly on the fleet page.
constexpr int costLabel = 1;
constexpr int presetCaption = 34;
constexpr int officerCaption = 35;
constexpr std::pair<int, const char*> captions[] { { leadershipLabel, "leadership" }, { FleetSetting::AutoCaption, "autoMaxPower" },
    { presetCaption, "quickSetting" }, { officerCaption, "officer" } };
enum LeaderPart { LeaderCount = 3, LeaderMenu, LeaderCaption };
enum LeaderButton { Fewer = 1, More };

// The most leaders that the player's rank allows in one fleet. How many medals he owns is a
// separate limit, checked in setPromtLeader().
int leaderLimit() { return medalsAtSea(Global::player->getPlayerRank()); }

std::string reasonFor(int energy)
{
    // Ends with a line break, so that it can stand in front of a question. For 0 it is empty and
    // the question stands alone.
    return energy > 0 ? Global::translate("energy_needed", energy, Global::player->getEnergy()) + "\n" : "";
}

// Whether the player has the energy that he lacked: some comes back with time, also while he is asked. Tells him so.
bool isBack(int energy)
{
    // 0 means that the player lacks nothing for a next step. Without this test any amount of
    // energy would count as enough, and a plain purchase would be called off.
    if (energy == 0 || Global::player->getEnergy() < energy)
        return false;
    toast("energy_back");
    return true;
}

} // namespace

bool FleetSetting::init()
{
    if (!SlidingScreen::init("fleetSetting.ccbi"))
        return false;
    setLabel(*m_root, titleLabel, Global::translate(titleKey()));
    for (int tab = 0; tab < 3; ++tab)
        setLabel(*m_root, firstCaption + tab, Global::translate(tabNames[tab]));
    for (auto [tag, key] : captions)
        setLabel(*fleetPage(), tag, Global::translate(key));
    for (int caption : { int(AutoCaption), presetCaption, officerCaption })
        fit(*fleetPage()->getChildByTag<Label>(caption), captionRoom);
    setLabel(*m_root, { leaderPanel, LeaderCaption }, Global::translate("fleet_leaders"));
    setLabel(*fleetPage(), sendCaption, Global::translate(sendKey()));

    std::shared_ptr<FleetChoicer> choicer = initFleetChoicer();
    // The choicer needs the player's present ships before the slots are made from it.
    choicer->flashTroopCache();
    m_slots = FleetSlots::create(fleetPage(), choicer);
    // The slots report changes made by the player. Updates that come from the game call
    // fleetChanged() directly and leave m_isTouched alone.
    m_slots->setChanged([this] {
        m_isTouched = true;
        fleetChanged();
    });
    fleetPage()->addChild(m_slots);
    // Comes after m_slots is set, because choicer() goes through it.
    flushLeaders();

    m_dispatch = DispatchPage::create(m_root->getChildByTag(DispatchNode));
    addChild(m_dispatch);
    m_repair = RepairPage::create(m_root->getChildByTag(RepairNode));
    addChild(m_repair);
    for (int mark : { damageMark, fleetMark })
        bobMark(m_root->getChildByTag(mark));
    flushMarks();
    choose(FleetPage);
    return true;
}

void FleetSetting::show(Page page)
{
    choose(page);
    slideIn();
}

void FleetSetting::choose(Page page)
{
    m_page = page;
    for (int tab : { FleetPage, DispatchTab, RepairTab })
        markTab(*m_root->getChildByPath<MenuItem>({ tabMenu, tab }), tab == page);
    fleetPage()->setVisible(page == FleetPage);
    m_dispatch->setShown(page == DispatchTab);
    m_repair->setShown(page == RepairTab);
    // The leader panel hangs on the root and not on the fleet page, so hiding that page doesn't
    // hide it. It also stays away if the screen has no use for leaders or the rank allows none.
    m_root->getChildByTag(leaderPanel)->setVisible(page == FleetPage && hasLeaders() && leaderLimit() > 0);
}

MenuItem::Handler FleetSetting::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    // The names come from the layout file. The entries for sending, automatic choice, sweeping and
    // the enemy call virtual methods, so a derived screen changes what a button does by overriding
    // the method, not this table.
    return handlerNamed(name,
        { { "close", { this, &FleetSetting::close } }, { "choiceFleet", [this](Object*) { choose(FleetPage); } },
            { "choiceDispatch", [this](Object*) { choose(DispatchTab); } }, { "choiceRepair", [this](Object*) { choose(RepairTab); } },
            { "go", [this](Object*) { go(); } }, { "autoDeploy", [this](Object*) { autoDeploy(); } },
            { "quickReset", [this](Object*) { m_slots->openPresets(); } }, { "wipeOut", [this](Object*) { wipeOut(); } },
            { "enermyFleetInfo", [this](Object*) { showEnemy(); } }, { "openOfficerDeploy", [](Object*) { openOfficerDeploy(); } },
            { "discrease", [this](Object*) { setPromtLeader(false); } }, { "increase", [this](Object*) { setPromtLeader(true); } } });
}

// Fits the text between the buttons that are visible at the time of the call, so their visibility
// has to be settled first. Without buttons the text starts at 36 and is 570 wide. The enemy button
// moves the start to 126 and leaves 480, and a sweep button takes another 105, which leaves 375.
void FleetSetting::setDescription(const std::string& text)
{
    constexpr float left = 36, right = 606, button = 90, gap = 15;
    bool hasEnemy = fleetPage()->getChildByPath({ EnemyMenu, EnemyButton })->isVisible();
    bool hasSweep = fleetPage()->getChildByTag(SweepMenu)->isVisible();
    auto* label = fleetPage()->getChildByTag<Label>(DescriptionLabel);
    label->setVisible(true);
    label->setPositionX(left + (hasEnemy ? button : 0));
    label->setDimensions({ right - label->getPositionX() - (hasSweep ? button + gap : 0), 0 });
    label->setString(text);
    balanceLines(*label);
}

void FleetSetting::showEnergyCost(int points)
{
    Node* cost = fleetPage()->getChildByTag(energyCost);
    cost->setVisible(points > 0);
    if (points <= 0)
        return;
    setLabel(*cost, costLabel, std::to_string(points));
    Node* caption = fleetPage()->getChildByTag(sendCaption);
    // Moves the caption left by half the width of the cost, to keep the two together in the middle
    // of the button. The place is worked out from the button and not from the caption's last
    // position, so repeated calls don't push it further and further.
    caption->setPositionX(fleetPage()->getChildByPath({ Buttons, SendItem })->getPositionX() - cost->getContentSize().width / 2);
    cost->setPositionX(caption->getPositionX() + caption->getContentSize().width / 2 + 8);
}

bool FleetSetting::checkFleet() const
{
    const FleetChoicer& choicer = m_slots->choicer();
    if (choicer.count() > 0)
        return true;
    // Tells a player without any ships something else than one who has ships but chose none.
    if (choicer.getTroopCache().empty())
        tellNoShips();
    else
        queueToast("needFleet");
    return false;
}

void FleetSetting::change(Object*, int code)
{
    switch (code) {
    case LoginHandle::eventPlayerReplaced:
        m_dispatch->flush();
        m_repair->flush();
        // New player data can alter all three pages, so after the two lists the fleet page is
        // refreshed as well.
        [[fallthrough]];
    case Player::eventChanged:
    case Island::eventTroops:
    case OfficerSystem::eventPlaces: // officers decide how many ships a fleet can have
    case OfficerSystem::eventInUse:
    case OfficerSystem::eventState:
        return flashTroopCache();
    case FleetHandler::eventDamagedShips:
    case Island::eventDamagedShips:
        m_repair->flush();
        return flushMarks();
    case PlayerEvent::eventAdded:
        return m_dispatch->flush();
    case CampaignHandler::eventPointSwept:
    case ChargeDartHandler::eventUnderWay:
        // The ships are on their way or the sweep is done, so there is nothing left to choose
        // here.
        return close();
    }
}

void FleetSetting::changeO(Object*, int code, Object*)
{
    if (code != PlayerEvent::eventAdded && code != PlayerEvent::eventRemoved)
        return;
    m_dispatch->flush();
    // The mark on the dispatch tab depends on the number of active fleets, which has just changed.
    flushMarks();
    fleetChanged();
}

// The order matters: the slots, the leaders and the marks are drawn from the refreshed cache, and
// fleetChanged() comes last so that a derived screen sees the finished state.
void FleetSetting::flashTroopCache()
{
    choicer().flashTroopCache();
    m_slots->flushFleetNode();
    flushLeaders();
    flushMarks();
    fleetChanged();
}

void FleetSetting::flushMarks()
{
    Island& island = *Global::player->getIsland();
    auto show = [this](int mark, Page page, bool isLit) { // a mark shows only if the screen has the tab that it lies on
        m_root->getChildByTag(mark)->setVisible(isLit && m_root->getChildByPath({ tabMenu, page })->isVisible());
    };
    // These marks tell of damaged ships and of fleets under way, each on the tab that lists them.
    show(damageMark, RepairTab, !island.getDamageShipList().empty());
    show(fleetMark, DispatchTab, island.getCurrentActionFleetNum(Global::player.get()) > 0);
}

void FleetSetting::setPromtLeader(bool more)
{
    FleetChoicer& fleets = choicer();
    int leaders = fleets.getTempLeader();
    if (!more)
        fleets.removeLeader();
    else if (leaders >= Global::player->getPropNum(ItemSid::leadersMedal))
        queueToast("LeaderNum not enougth");
    else if (leaders < leaderLimit() && !fleets.addLeader())
        queueToast("cannot_be_used_successfully");
    m_slots->flushFleetNode();
    flushLeaders();
    fleetChanged();
}

void FleetSetting::flushLeaders()
{
    int leaders = choicer().getTempLeader();
    auto* capacity = fleetPage()->getChildByTag<Label>(capacityLabel);
    capacity->setString(std::to_string(Global::player->getTroopTakeNum()));
    // Each label is placed behind the one before it, so its text has to be set first, and the
    // capacity must be in place before the bonus follows it.
    placeBehind(*capacity, *fleetPage()->getChildByTag(leadershipLabel));
    auto* bonus = fleetPage()->getChildByTag<Label>(bonusLabel);
    // The bonus adds the commander's ships to those that the leaders bring. It is orange as soon
    // as leaders take part and green if it comes from the commander alone.
    int more = Global::player->getCommanderTroops() + FleetRules::shipsALeader * leaders;
    bonus->setVisible(more > 0);
    bonus->setString("+" + std::to_string(more));
    bonus->setColor(leaders > 0 ? Global::globalOrange : Global::globalGreen);
    placeBehind(*bonus, *capacity);

    Node* panel = m_root->getChildByTag(leaderPanel);
    setLabel(*panel, LeaderCount, std::to_string(leaders) + "/" + std::to_string(leaderLimit()));
    constexpr const char* frames[] { "ty_10.png", "ty_12.png" };
    for (int button : { Fewer, More }) {
        auto* item = panel->getChildByPath<MenuItemSprite>({ LeaderMenu, button });
        // The frames are in the order of the buttons, whose tags start at 1, hence the index
        // button - 1.
        item->setDisabledImage(GraySprite::createWithSpriteFrameName(frames[button - 1]));
        item->setEnabled(button == Fewer ? leaders > 0 : leaders < leaderLimit());
    }
}

void FleetSetting::openOfficerDeploy()
{
    if (Global::player->getLevel() >= OpeningLevels::officers)
        openScreen("OfficerDeployScene");
    else
        queueToast("officer_open_tip");
}

void FleetSetting::buyEnergy(int needed)
{
    // Without a single ration of any kind there is nothing to choose between, so the question
    // about gems comes at once.
    if (std::ranges::none_of(UsePropBorder::sidsOf("energy"), [](int sid) { return Global::player->getPropNum(sid) > 0; }))
        return buyEnergyForGems(needed);
    auto eat = [](Object*) { openScreen("UsePropBorder", make<String>("energy").get()); };
    PromptDialogLayer::create({}, reasonFor(needed) + Global::translate("energy_rations"), { Global::translate("energy_eat"), eat },
        { Global::translate("energy_buy"), [needed](Object*) { buyEnergyForGems(needed); } })
        ->show();
}

void FleetSetting::buyEnergyForGems(int needed)
{
    // Checked here because time may have passed in the question about rations, and again in buy,
    // because energy can also come back while this next question is open. In both cases no gems
    // are spent on energy that the player no longer lacks.
    if (isBack(needed))
        return;
    int bought = Global::player->getEnergyCount();
    if (bought > EnergyRules::mostPurchases)
        return showDialog("maxEnergyCount");
    // The price depends on how many purchases the player has already made.
    int price = EnergyRules::priceAfter(bought);
    auto buy = [needed] {
        if (!isBack(needed))
            make<PlayerHandler>()->buyEnergy();
    };
    SpeedUp::askWith(
        reasonFor(needed) + Global::translate("buyEnergy_1", price, EnergyRules::pointsForGems), price, "confirm", SpeedUp::Energy, buy);
}
