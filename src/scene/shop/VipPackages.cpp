/*
 * Sells packages for gems on three tabs: those bound to a VIP level, daily ones and weekly ones.
 * choose switches the tab and builds its list from items; createInfoNode turns each item, of
 * either class, into a common Offer, and makeCell draws that as a row. A press on a row's button
 * goes to buy, which checks level and gems, asks the player and then runs the order stored in the
 * Offer. Events and a timer lead to flush, which refreshes the list, the VIP line and the marks
 * without changing the tab.
 */
#include "scene/shop/VipPackages.h"

#include "classLoad/ClassLoader.h"
#include "decor/GraySprite.h"
#include "dialogs/OnTop.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/reward/RewardLook.h"
#include "game/shop/FirstRechargeHandler.h"
#include "game/shop/VIPDailyAndWeeklyPackageDataManager.h"
#include "game/shop/VipPackageHandler.h"
#include "sample/AwardObj.h"
#include "sample/role/Player.h"
#include "sample/role/VipRestrictedToBuy.h"
#include "scene/ShowTips.h"
#include "scene/Tabs.h"
#include "scene/shop/RechargeBorder.h"
#include "scene/shop/VipProgress.h"
#include "scene/shop/VipScene.h"
#include "ui/BobbingMark.h"
#include "ui/ListPlace.h"
#include "ui/ListScroll.h"
#include "ui/SetLabel.h"
#include "ui/StrikeOut.h"

using namespace engine;

using Manager = VIPDailyAndWeeklyPackageDataManager;

namespace {

// Nodes of buy_gems_vip2.ccbi
constexpr int title = 3;
constexpr int tabMenu = 12;
// The tab's index is added, so the labels have tags 13 to 15 and the marks 16 to 18.
constexpr int firstTabLabel = 13;
constexpr int firstMark = 16;
constexpr int footer = 19;

// Nodes of buy_vip_package_item.ccbi
enum RowPart { BuyMenu = 2, BuyCaption, LevelBadge = 5, Price = 9, UsualPrice, Name, Description, Strike };
enum SlotPart { Icon = 1, Amount, Frame, Badge };
constexpr int slots = 5;
constexpr int firstSlot = 21;

// The list gets what these three heights leave: on a screen 960 high, 960 - 130 - 88 - 44 = 698.
constexpr float headHeight = 130;
constexpr float vipLineHeight = 88;
constexpr float footerHeight = 44;

// Both arrays are indexed by Tab, so their order has to match that of its values.
constexpr const char* tabNames[] = { "vip_package_exclusive", "vip_package_daily", "vip_package_weekly" };
constexpr const char* resets[] = { "vip_package_once_info", "vip_package_daily_reset_info", "vip_package_weekly_reset_info" };

Delegating<VipPackages> vipPackages("VipPackages");

std::string levelName(int vipLevel) { return Global::translate("vip_" + std::to_string(vipLevel)); }

} // namespace

// A package on sale, whichever of the three kinds it is
struct VipPackages::Offer {
    std::string name;
    std::string text;
    std::string badge; // name of a sprite frame; empty for no badge
    int vipLevel = 0; // the level that the player needs
    int price = 0;
    int usualPrice = 0;
    bool isSoldOut = false;
    // Points to a list that the package keeps. Only makeCell reads it, while the row is being
    // built; the copy of the Offer in the button's handler never follows it.
    const std::vector<AwardObj>* rewards = nullptr;
    std::string question;
    // Sends the purchase; buy runs it only after the player has agreed to the question.
    std::function<void()> order;
};

void VipPackages::open(Object* tab)
{
    if (!init())
        return;
    auto* wanted = as<Integer>(tab);
    // Without an Integer the first tab opens. A number has to be from 0 to 2, since choose uses it
    // as an index. init must come first, because choose needs the nodes it creates.
    choose(wanted ? static_cast<Tab>(wanted->value) : Restricted);
    slideIn(zOnTop());
}

bool VipPackages::init()
{
    if (!SlidingScreen::init("buy_gems_vip2.ccbi"))
        return false;
    // The flag is cleared before the event goes out, so whoever reads it in response finds it
    // cleared.
    Global::player->setVipRestrictedToBuyWarn(false);
    fire(FirstRechargeHandler::eventMark);
    setLabel(*m_root, title, Global::translate("vip_restricted_to_buy_title"));
    for (int tab = 0; tab < 3; ++tab) {
        setLabel(*m_root, firstTabLabel + tab, Global::translate(tabNames[tab]));
        bobMark(m_root->getChildByTag(firstMark + tab));
    }
    m_vipLine = LayoutReader::read("vip_line.ccbi", this).root;
    // At a height of 960 this gives 960 - 130 - 88 + 6 = 748.
    m_vipLine->setPosition(listLeft, getContentSize().height - headHeight - vipLineHeight + 6);
    m_root->addChild(m_vipLine);
    VipProgress::flushVipProgress(*m_vipLine);
    schedule(&VipPackages::tick, 1);
    return true;
}

// Notes that the player has seen the packages, so that no mark points to them until the next day or the next VIP level.
void VipPackages::close()
{
    Manager::noteSeen();
    fire(FirstRechargeHandler::eventMark);
    SlidingScreen::close();
}

MenuItem::Handler VipPackages::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "closeTime", { this, &VipPackages::close } }, { "showLimitBuy", [this](Object*) { choose(Restricted); } },
            { "showDailyPackage", [this](Object*) { choose(Daily); } }, { "showWeeklyPackage", [this](Object*) { choose(Weekly); } },
            { "openVip", [this](Object*) {
                 VipScene::open({ this, &VipPackages::openGemStore });
             } } });
}

// Builds a new list instead of resetting the old one, so that scrolling starts afresh for the tab.
// On the first call there is no old list to remove. The tab buttons have tags 1 to 3, one more
// than their index.
void VipPackages::choose(Tab tab)
{
    m_tab = tab;
    for (int other = 0; other < 3; ++other)
        markTab(*m_root->getChildByPath<MenuItem>({ tabMenu, other + 1 }), other == tab);
    setLabel(*m_root, footer, Global::translate(resets[tab]));
    if (m_list)
        m_list->removeFromParent();
    m_list = BuildScrollView::create(
        { listWidth, getContentSize().height - headHeight - vipLineHeight - footerHeight }, items(), this, 6, {}, 4);
    m_list->setPosition(listLeft, footerHeight);
    m_root->addChild(m_list);
    // Scrolls past packages that are sold out.
    scrollToFirst(*m_list, [](Node& cell) { return cell.getChildByPath<MenuItem>({ BuyMenu, 1 })->isEnabled(); });
    flushWarnIcon();
    // Sent only when the daily tab is chosen, not when flush refreshes it.
    if (tab == Daily)
        fire(Manager::eventDailySeen, this);
}

// Daily and weekly packages are filtered by the player's VIP level; the restricted ones are all
// listed, and buy checks their level.
ListItems VipPackages::items() const
{
    if (m_tab == Restricted)
        return Global::player->getVipRestrictedToBuy();
    ListItems items;
    int level = Global::player->getUser_state();
    for (const Ref<VIPPackageInfo>& package :
        m_tab == Daily ? Manager::instance().getVIPDailyShowArray() : Manager::instance().getVIPWeeklyPackageArray())
        if (package->isListedFor(level))
            items.push_back(package);
    return items;
}

// Needs the list that choose creates, so a tab must have been chosen before.
void VipPackages::flush()
{
    m_list->reset(items(), this);
    VipProgress::flushVipProgress(*m_vipLine);
    flushWarnIcon();
}

// Sets the marks of all three tabs, whichever is open, because a purchase or a new level can
// change the others too.
void VipPackages::flushWarnIcon()
{
    const Manager& manager = Manager::instance();
    m_root->getChildByTag(firstMark + Restricted)->setVisible(manager.getIsHaveVipRestrictedCanBuy());
    m_root->getChildByTag(firstMark + Daily)->setVisible(manager.getIsHaveVIPDailyPackageCanBuy());
    m_root->getChildByTag(firstMark + Weekly)->setVisible(manager.getIsHaveVIPWeeklyPackageCanBuy());
}

void VipPackages::tick()
{
    // The list is rebuilt only when a package has really ended, not at every tick.
    if (Manager::instance().dropEndedPackages())
        flush();
}

void VipPackages::change(Object*, int code)
{
    switch (code) {
    case Manager::eventRestrictedBought:
    case Manager::eventBought:
    case Manager::eventDaily:
    case Manager::eventWeekly:
    case Player::eventVipLevel:
    case Player::eventChanged:
    case LoginHandle::eventLoaded:
        flush();
    }
}

// Makes the row for one list item, or returns null for an object of neither class. The values in
// braces fill the fields of Offer by position, so both lists have to follow the order in which the
// struct declares them.
Ref<Node> VipPackages::createInfoNode(Object* item)
{
    Offer offer;
    if (auto* restricted = as<VipRestrictedToBuy>(item)) {
        int level = restricted->getVipRestrictedLevel();
        offer = { levelName(level), Global::translate("vip_restricted_des"), restricted->getVipLevelIcon(), level,
            restricted->getNewPrice(), restricted->getOldPrice(), restricted->getIsBuy(), &restricted->getAward(),
            Global::translate("vip_buy_gift_bag", restricted->getNewPrice(), levelName(level)),
            [level] { make<VipPackageHandler>()->buyRestricted(level); } };
        return makeCell(offer);
    }
    // The order below captures this Ref, which keeps the package alive even if the list drops it
    // while the question is still open.
    Ref<VIPPackageInfo> package(as<VIPPackageInfo>(item));
    if (!package)
        return nullptr;
    std::string name = Global::translate(package->getTittle());
    int level = Global::player->getUser_state();
    // The count is added to the name only within the level range: for levels 3 to 5, a player at 4
    // sees it, while one at 2 or 6 sees the name alone.
    bool canBuy = level >= package->getBuyMinLv() && level <= package->getBuyMaxLv();
    std::string count = " (" + Global::translate("vip_package_bought", package->getCurrentCount(), package->getMaxCount()) + ")";
    // The lower end of the range becomes the level that buy demands. The package is sold out once
    // the count reaches the maximum, such as 3 of 3. The question uses the name without the count.
    offer = { name + (canBuy ? count : ""), Global::translate(package->getDes()), {}, package->getBuyMinLv(), package->getNowPrice(),
        package->getOriginalPrice(), package->getCurrentCount() >= package->getMaxCount(), &package->getRewards(),
        Global::translate("vip_package_buy_tip", package->getNowPrice(), name), [package] { make<VipPackageHandler>()->buy(*package); } };
    return makeCell(offer);
}

Ref<Node> VipPackages::makeCell(const Offer& offer)
{
    Ref<Node> cell = LayoutReader::read("buy_vip_package_item.ccbi").root;
    setLabel(*cell, Name, offer.name);
    setLabel(*cell, Description, offer.text);
    setLabel(*cell, Price, std::to_string(offer.price));
    setLabel(*cell, UsualPrice, std::to_string(offer.usualPrice));
    strikeOut(*cell->getChildByTag(Strike), *cell->getChildByTag<Label>(UsualPrice));
    setLabel(*cell, BuyCaption, Global::translate(offer.isSoldOut ? "activity_recruit_have_buy" : "player_info_shopping"));
    auto* badge = cell->getChildByTag<Sprite>(LevelBadge);
    badge->setVisible(!offer.badge.empty());
    if (!offer.badge.empty())
        badge->setSpriteFrame(offer.badge);
    for (int slot = 0; slot < slots; ++slot) {
        Node* place = cell->getChildByTag(firstSlot + slot);
        // With three rewards, the slots with tags 21 to 23 show and 24 and 25 are hidden. Rewards
        // after the fifth get no slot.
        place->setVisible(slot < static_cast<int>(offer.rewards->size()));
        if (!place->isVisible())
            continue;
        const AwardObj& reward = (*offer.rewards)[static_cast<std::size_t>(slot)];
        RewardLook::of(reward).picture(
            { place->getChildByTag<Sprite>(Icon), place->getChildByTag<Sprite>(Frame), place->getChildByTag<Sprite>(Badge) }, 62, 26);
        setLabel(*place, Amount, "x" + std::to_string(reward.getNum()));
        ShowTips::attach(*place, reward);
    }
    auto* button = cell->getChildByPath<MenuItemSprite>({ BuyMenu, 1 });
    button->setDisabledImage(GraySprite::createWithSpriteFrameName("menu_golden.png"));
    // choose also reads this state to find the first row that isn't sold out.
    button->setEnabled(!offer.isSoldOut);
    // The handler needs its own copy, since the Offer passed in is a local of createInfoNode and
    // is gone by the time of a press.
    button->setHandler([this, offer](Object*) { buy(offer); });
    return cell;
}

// Closes this screen, and shows the gem store, whose screen may already lie below.
void VipPackages::openGemStore()
{
    close();
    if (auto* below = onStage<RechargeBorder>())
        below->showStore();
    else
        openScreen("RechargeBorder");
}

// Checks the level before the gems, so a player who lacks both hears about the level first. Either
// shortage leads to the gem store instead of the question.
void VipPackages::buy(const Offer& offer)
{
    const Player& player = *Global::player;
    auto lacks = [this](const std::string& text) { PromptDialogLayer::ask(text, "buy", { this, &VipPackages::openGemStore }); };
    // The cost is looked up one below the wanted level: for level 4 it is getVipCost(3). If that
    // is 1000 and getMaxGemNum gives 700, the text names 300.
    if (player.getUser_state() < offer.vipLevel)
        return lacks(Global::translate(
            "vip_package_lv_limit", offer.vipLevel, static_cast<int>(Player::getVipCost(offer.vipLevel - 1) - player.getMaxGemNum())));
    // Having exactly the price is enough. With 420 gems and a price of 500, the text names 80.
    if (player.getGemNum() < offer.price)
        return lacks(Global::translate("gemNotEnough", static_cast<long long>(offer.price - player.getGemNum())));
    // Copies just the order, so the answer doesn't depend on the row, which a flush may replace
    // while the dialog is open.
    PromptDialogLayer::ask(offer.question, "ok", [order = offer.order](Object*) { order(); });
}
