/*
 * Sells gem packs and the month card on one page and describes the VIP levels on another, below a
 * header that both share. build() lays out both pages from the player's data, taking down the
 * former nodes first, and vipInfo() slides from one page to the other. Purchases go through
 * Cashier, while news comes back as events that redraw the part concerned or call build() again.
 * Rewards that have just been taken are stamped first, and build() follows when the marks have
 * fallen.
 */
#include "scene/shop/RechargeBorder.h"

#include "classLoad/ClassLoader.h"
#include "common/MonthCardGifts.h"
#include "dialogs/AwardPane.h"
#include "dialogs/GlassPane.h"
#include "dialogs/NodeTranslator.h"
#include "dialogs/OnTop.h"
#include "dialogs/PromptDialogLayer.h"
#include "dialogs/TipPanel.h"
#include "dialogs/ZOrder.h"
#include "engine/action/Actions.h"
#include "engine/draw/NineSlice.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "game/reward/RewardLook.h"
#include "game/shop/Cashier.h"
#include "game/shop/CheapGiftPacks_Manager.h"
#include "game/shop/FirstRechargeHandler.h"
#include "game/shop/ShopRules.h"
#include "game/shop/VIPDailyAndWeeklyPackageDataManager.h"
#include "game/shop/VipPackageHandler.h"
#include "kit/str_kit.h"
#include "sample/AwardObj.h"
#include "sample/Factories.h"
#include "sample/island/Island.h"
#include "sample/prop/AwardObjBag.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "scene/PageArrows.h"
#include "scene/Tabs.h"
#include "scene/main/MainScene.h"
#include "scene/shop/VipProgress.h"
#include "ui/BobbingMark.h"
#include "ui/ListPlace.h"
#include "ui/PressedPicture.h"
#include "ui/ScrollArea.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <functional>

using namespace engine;

namespace {

constexpr int highestVipLevel = VipProgress::highestLevel;
constexpr int rewardSlots = 4;
// getFirstChargeCount() is a set of bits and not a number of purchases: bit n is set once the
// reward in slot n is taken. 5 means that slots 0 and 2 are taken, and 0xF that all four are.
constexpr int allTaken = 0xF;
constexpr float gap = 8;

constexpr int screenTitle = 3; // nodes of buy_gems_vip.ccbi
enum HeaderPart { PageCaption = 2, PackagesCaption = 8, PackagesMark, CoinsCaption = 11 }; // nodes of buy_vip.ccbi

// Nodes of buy_first_vip.ccbi
enum RewardPart { RewardsTitle = 1, RewardButtons };
constexpr int firstTakenMark = 11;
constexpr int lightTag = 10; // of the light on a reward that the player can take now

// Nodes of buy_welfare.ccbi
enum CardPart { CardTitle = 1, CardState, CardPrice = 4 };
constexpr int monthCardMenu = 5;
enum CardButton { CardInfo = 1, BuyCard };
constexpr int firstPack = 17;
constexpr int attention = 99; // tag of the mark on the month card's panel; showMonthCard adds the mark

// Nodes of gemPack.ccbi
enum PackPart { PackAmount = 1, PackPrice, PackBonus, BonusGround, RebateFlag, PackPicture };
constexpr int packMenu = 7;

// Nodes of vip_privilege.ccbi
enum PrivilegePart { PagesPlace = 2, LevelIcon = 4, LevelButtons, Arrows = 7 };
enum Arrow { PreviousLevel = 12, NextLevel };

Delegating<RechargeBorder> rechargeBorder("RechargeBorder");

// The sid of a prop that the first purchase brings; 0 for the slot that doubles the gems
int firstReward(int slot)
{
    const std::vector<int>& sids = DailySceneRules::m_pFirstChargeArray;
    // Slots count from 1 in the list of sids, so slot 2 gives its second entry. A slot beyond the
    // end of the list gives 0, just like slot 0.
    return slot > 0 && slot <= static_cast<int>(sids.size()) ? sids[static_cast<std::size_t>(slot - 1)] : 0;
}

std::vector<AwardObj> freePackage()
{
    Ref<AwardObjBag> bag = PropFactory::instance()->create<AwardObjBag>(VipPackageRules::m_iVipDailyFreePackageAwardBagSid);
    return bag ? bag->getAwardArray() : std::vector<AwardObj> {};
}

// Shows what a reward is that the player can't take now.
void explain(const RewardLook& look, const std::string& note)
{
    TipPanel panel(look.name);
    panel.picture(look, note);
    panel.tell(look.description);
    panel.open();
}

// getIsFirstRecharge() is true when the purchase has been made, as createBuyFirstVipNode() shows
// by offering the rewards then. A player who has taken one of the rewards isn't new either.
bool isNewCustomer() { return !Global::player->getIsFirstRecharge() && Global::player->getFirstChargeCount() == 0; }

} // namespace

void RechargeBorder::open(Object* showsVip)
{
    // Without a Bool that is true, the screen begins with the store.
    auto* wanted = as<Bool>(showsVip);
    if (!init(wanted && wanted->value))
        return;
    slideIn(zOnTop());
}

bool RechargeBorder::init(bool showsVip)
{
    if (!SlidingScreen::init("buy_gems_vip.ccbi"))
        return false;
    // build() reads this to decide which page is visible and what the header's button says, so it
    // is set first.
    m_showsVip = showsVip;
    setLabel(*m_root, screenTitle, Global::translate("buy_gems"));
    // Prices that arrive after build() aren't lost: eventPrices brings them to changeO(), which
    // writes them onto the panel that is already there.
    Cashier::instance()->askForPrices();
    build();
    return true;
}

MenuItem::Handler RechargeBorder::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "vipInfo", { this, &RechargeBorder::vipInfo } }, { "showInfo", { this, &RechargeBorder::showInfo } },
            { "openHonourCoinScene", [](Object*) { openScreen("HonourRechargeBorder"); } },
            { "vipRestrictedToBuy", [](Object*) { openScreen("VipPackages"); } },
            { "buyGemVip",
                [this](Object* button) {
                    // createBuyWelfareNode() has attached the pack to its button. The pack with
                    // the last product id in the range of gem packs is sold without the hint, even
                    // to a new customer.
                    const auto* item = as<GemInfoItem>(as<Node>(button)->getUserObject());
                    buy(button, item->productId != GemProducts::PRODUCT_LIST[GemProducts::gemPacks - 1], "First_Recharge_tip");
                } },
            { "buyItem", [this](Object* button) { buy(button, true, "buy_card_first_info"); } },
            { "preVip", [this](Object*) { showVipLevel(m_vipLevel - 1, true); } },
            { "nextVip", [this](Object*) { showVipLevel(m_vipLevel + 1, true); } } },
        SlidingScreen::onResolveCCBCCMenuItemSelector(name));
}

// Adds a panel below the last one.
Ref<Node> RechargeBorder::add(const char* layout, float height)
{
    Ref<Node> panel = LayoutReader::read(layout, this).root;
    // m_top is the lower edge of what was placed last, and it moves down by the panel and the gap:
    // a panel 112 high takes 120. Panels therefore have to be added from top to bottom.
    m_top -= height + gap;
    panel->setPosition(listLeft, m_top);
    m_store->addChild(panel);
    return panel;
}

void RechargeBorder::build()
{
    // Keeps the VIP level that the player is reading about.
    const int vipLevel = m_privileges ? m_vipLevel : Global::player->getUser_state();
    // Lets build() run again at any time. The VIP level has to be worked out above, because this
    // loop empties m_privileges, whose presence tells a later build from the first.
    for (Ref<Node>* part : { &m_vipHeader, &m_store, &m_privileges })
        if (*part)
            std::exchange(*part, nullptr)->removeFromParent();
    // These numbers belong to the panel that has just gone. addSlots() collects them again for the
    // new one.
    m_waitingSlots.clear();
    m_vipHeader = LayoutReader::read("buy_vip.ccbi", this).root;
    m_top = getContentSize().height - screenTitleHeight - gap - m_vipHeader->getContentSize().height;
    m_vipHeader->setPosition(listLeft, m_top);
    m_root->addChild(m_vipHeader);
    setLabel(*m_vipHeader, CoinsCaption, Global::translate("honour_buy_honour_coin"));
    setLabel(*m_vipHeader, PackagesCaption, Global::translate("vip_restricted_to_buy_title"));
    bobMark(m_vipHeader->getChildByTag(PackagesMark));
    flushVipProgress();
    // Has to run while m_top is still the lower edge of the header, since the VIP page is placed
    // by it. Each panel of the store moves m_top further down.
    createPrivilegeNode();
    showVipLevel(vipLevel);
    m_store = Node::create();
    m_store->setContentSize(getContentSize());
    m_root->addChild(m_store);
    // The rewards of the first purchase keep this place until all four are taken. After that only
    // a player of the highest VIP level gets a panel here, and for others the panel with the packs
    // moves up into the space.
    if (Global::player->getFirstChargeCount() != allTaken)
        createBuyFirstVipNode();
    else if (Global::player->getUser_state() >= highestVipLevel)
        createVipDailyPackageNode();
    createBuyWelfareNode();
    // Both pages exist all the time and only one is visible. As m_showsVip survives a build, an
    // event doesn't throw the player back to the other page.
    m_store->setVisible(!m_showsVip);
    m_privileges->setVisible(m_showsVip);
    setLabel(*m_vipHeader, PageCaption, Global::translate(m_showsVip ? "buy_gems" : "readVip"));
}

void RechargeBorder::vipInfo()
{
    m_showsVip = !m_showsVip;
    Node* shown = m_showsVip ? m_privileges.get() : m_store.get();
    Node* former = m_showsVip ? m_store.get() : m_privileges.get();
    shown->setVisible(true);
    NodeTranslator::transLeft(shown);
    // The page is hidden only at the end of its way out. Adding its width then takes back the
    // distance it has slid, so it is in its place the next time it is shown.
    NodeTranslator::transLeftOut(former, [](Node* page) {
        page->setVisible(false);
        page->setPositionX(page->getPositionX() + page->getContentSize().width);
    });
    setLabel(*m_vipHeader, PageCaption, Global::translate(m_showsVip ? "buy_gems" : "readVip"));
    // Each visit to the VIP page begins with the player's own level, whatever level he was reading
    // about before.
    if (m_showsVip)
        showVipLevel(Global::player->getUser_state());
}

void RechargeBorder::showStore()
{
    if (m_showsVip)
        vipInfo();
}

// A reward of the first purchase, or of the free daily package

struct RechargeBorder::Slot {
    std::string icon;
    // Both this and waits are false for a reward of a purchase that the player hasn't made yet. A
    // tap then only explains the reward.
    bool isTaken;
    bool waits; // the player can take the reward now
    std::function<void()> tapped;
};

void RechargeBorder::addSlots(const char* title, const std::vector<Slot>& slots)
{
    constexpr float iconWidth = 74;
    // m_slots keeps the panel for stamp(), which later looks up the buttons and marks by slot
    // number.
    Ref<Node> panel = m_slots = add("buy_first_vip.ccbi", 112);
    setLabel(*panel, RewardsTitle, Global::translate(title));
    for (std::size_t i = 0; i < rewardSlots; ++i) {
        auto* button = panel->getChildByPath<MenuItemSprite>({ RewardButtons, static_cast<int>(i) + 1 });
        // The layout has four buttons. With three rewards the last one is hidden, and rewards
        // beyond the fourth aren't shown.
        button->setVisible(i < slots.size());
        if (i >= slots.size())
            continue;
        const Slot& slot = slots[i];
        Size size = button->getContentSize();
        // The button swaps one image for the other while it is pressed, so each of them needs its
        // own icon.
        for (const auto& [image, icon] : { std::pair(button->getNormalImage(), Sprite::createWithSpriteFrameName(slot.icon)),
                 { button->getSelectedImage(), pressedPicture(slot.icon) } }) {
            // Brings every icon to a width of 74: one that is 148 wide is halved. The lower bound
            // of 1 avoids a division by zero for a picture without width.
            icon->setScale(iconWidth / std::max(icon->getContentSize().width, 1.f));
            icon->setPosition(size.width / 2, size.height / 2);
            image->addChild(icon);
        }
        button->setHandler([tapped = slot.tapped](Object*) { tapped(); });
        panel->getChildByTag(firstTakenMark + static_cast<int>(i))->setVisible(slot.isTaken);
        if (!slot.waits)
            continue;
        // Remembers which rewards were on offer when the panel was built. When the news of a taken
        // reward arrives, this tells which slots to stamp.
        m_waitingSlots.push_back(static_cast<int>(i));
        auto light = NineSlice::createWithSpriteFrameName("highlighted_kuang.png");
        light->setContentSize(size);
        light->setAnchorPoint(0, 0);
        light->runAction(repeatForever(sequence(fadeTo(0.6f, 90), fadeTo(0.6f, 255))));
        button->addChild(light, 0, lightTag);
    }
}

// Drops marks onto the rewards that the player has just taken, and then shows him what they are.
void RechargeBorder::stamp(const std::vector<int>& slots, const std::vector<AwardObj>& rewards)
{
    constexpr float height = 3.5f, fall = 0.3f, rest = 0.5f;
    // Slots count from 0 but the buttons' tags from 1, hence slot + 1. The light goes at once,
    // while the mark shrinks from 3.5 times its size to its own within 0.3 seconds.
    for (int slot : slots) {
        m_slots->getChildByPath({ RewardButtons, slot + 1 })->removeChildByTag(lightTag);
        Node* mark = m_slots->getChildByTag(firstTakenMark + slot);
        mark->setVisible(true);
        mark->setScale(height);
        mark->runAction(scaleTo(fall, 1));
    }
    // build() takes down the panel on which the marks are falling, so it waits 0.8 seconds: the
    // fall and a short rest. The rewards are copied into the action, because the caller's list may
    // be gone by then.
    runAction(sequence(delay(fall + rest), call([this, rewards](Node*) {
        AwardPane::showPictures(rewards);
        build();
    })));
}

// Numbers of the rewards in m_waitingSlots that the player has taken by now
std::vector<int> RechargeBorder::justTaken() const
{
    std::vector<int> slots = m_waitingSlots;
    // Keeps the slots whose bit is set by now. If 1, 2 and 3 were waiting and the bits are 5, only
    // slot 2 stays. Slot 0 is taken too, but it wasn't waiting, so it gets no new mark.
    std::erase_if(slots, [taken = Global::player->getFirstChargeCount()](int slot) { return (taken >> slot & 1) == 0; });
    return slots;
}

void RechargeBorder::createBuyFirstVipNode()
{
    const RewardLook twiceTheGems { Global::translate("award_7"), Global::translate("gems_double"), "double_gems.png", {} };
    std::vector<Slot> slots;
    for (int slot = 0; slot < rewardSlots; ++slot) {
        // A slot whose sid has no sample shows the doubled gems. Slot 0 gets there by its sid of
        // 0.
        const auto* thing = PropFactory::instance()->getSample<Prop>(firstReward(slot));
        bool isTaken = (Global::player->getFirstChargeCount() >> slot & 1) != 0;
        // The rewards can be taken only after the purchase, and each of them once.
        bool waits = Global::player->getIsFirstRecharge() && !isTaken;
        RewardLook look = thing ? RewardLook::of(AwardObj::Item, thing->getSid()) : twiceTheGems;
        // The handler copies look, waits and slot, so it knows the state from when the panel was
        // built. It therefore reads the bits again before it sends a request.
        slots.push_back({ look.icon, isTaken, waits, [=] {
                             if (!waits)
                                 explain(look, Global::translate("first_charge_rebate"));
                             // The button of a reward that is already taken can still be tapped while the mark falls
                             // onto it.
                             else if ((Global::player->getFirstChargeCount() >> slot & 1) == 0)
                                 make<FirstRechargeHandler>()->getTheRewards(slot);
                         } });
    }
    addSlots("firstCharge_Award", slots);
}

void RechargeBorder::createVipDailyPackageNode()
{
    // The package is taken as a whole, so this one answer holds for all its slots: either all of
    // them wait or all are taken.
    bool canGet = VIPDailyAndWeeklyPackageDataManager::instance().getVIPPackageCanGet();
    std::vector<Slot> slots;
    for (const AwardObj& reward : freePackage())
        slots.push_back({ RewardLook::of(reward).icon, !canGet, canGet, [reward, canGet] {
                             if (!canGet)
                                 explain(RewardLook::of(reward), "x" + str_kit::getLongNumString(reward.getNum()));
                             // A second quick tap may come while the marks fall onto the rewards that the first one has taken.
                             else if (VIPDailyAndWeeklyPackageDataManager::instance().getVIPPackageCanGet())
                                 make<VipPackageHandler>()->getVIPDailyFreePackage();
                         } });
    addSlots("vip_s_package_tittle", slots);
}

// The panel that sells the month card and gem packs

void RechargeBorder::createBuyWelfareNode()
{
    m_welfare = add("buy_welfare.ccbi", 580);
    setLabel(*m_welfare, CardTitle, Global::translate("month_card"));
    // The button carries its product. showPrices() and the handlers of the buttons read it from
    // there, so the products must be attached before showPrices() runs below.
    m_welfare->getChildByPath({ monthCardMenu, BuyCard })->setUserObject(GemProducts::monthCardItem());
    for (int row = 0; row < GemProducts::gemPacks; ++row) {
        Ref<GemInfoItem> pack = GemProducts::gemPack(row);
        m_welfare->getChildByPath<MenuItem>({ firstPack + row, packMenu, 1 })->setUserObject(pack);
        setLabel(*m_welfare, { firstPack + row, PackAmount }, Global::translate("buyGemsNum", pack->amountText));
        setLabel(*m_welfare, { firstPack + row, PackBonus }, Global::translate("buyGemsDiscount", pack->extraText));
        // A pack without extra gems shows neither the text nor the ground behind it.
        m_welfare->getChildByPath({ firstPack + row, BonusGround })->setVisible(!pack->extraText.empty());
        m_welfare->getChildByPath({ firstPack + row, PackBonus })->setVisible(!pack->extraText.empty());
        m_welfare->getChildByPath<Sprite>({ firstPack + row, PackPicture })->setSpriteFrame("gem_pack_" + std::to_string(row + 1) + ".png");
    }
    showPrices();
    showMonthCard();
    showRebates();
}

void RechargeBorder::showPrices()
{
    auto priceOn = [&](std::initializer_list<int> button) {
        return Cashier::instance()->priceOf(*m_welfare->getChildByPath(button)->getUserObject<GemInfoItem>());
    };
    setLabel(*m_welfare, CardPrice, priceOn({ monthCardMenu, BuyCard }));
    for (int row = 0; row < GemProducts::gemPacks; ++row)
        setLabel(*m_welfare, { firstPack + row, PackPrice }, priceOn({ firstPack + row, packMenu, 1 }));
}

void RechargeBorder::showMonthCard()
{
    // Without a card the days count as 0, whatever getDays() holds, and 0 chooses the text for an
    // inactive card.
    int days = Global::player->hasMonthCard() ? Global::player->getDays() : 0;
    setLabel(*m_welfare, CardState, Global::translate(days ? "month_card_days" : "month_card_inactive", days));
    // This method runs again when the month card changes, so the former mark goes first. Otherwise
    // marks would pile up, or one would stay after the player has got the card.
    m_welfare->removeChildByTag(attention);
    if (!MonthCardRules::isShowMonthAni || Global::player->hasMonthCard())
        return;
    auto mark = Sprite::createWithSpriteFrameName("hud_mark.png");
    mark->setPosition(m_welfare->getChildByPath({ monthCardMenu, CardInfo })->getPosition() + Point { 28, 24 });
    bobMark(mark.get());
    m_welfare->addChild(mark, 1, attention);
}

void RechargeBorder::showRebates()
{
    const auto& rebates = Global::player->getRechargeRebatePromotion();
    // The promotion numbers the packs from 1 and the rows begin at 0. With 1 and 3 in the list,
    // the flags show on the rows 0 and 2.
    for (int row = 0; row < GemProducts::gemPacks; ++row)
        m_welfare->getChildByPath({ firstPack + row, RebateFlag })->setVisible(std::ranges::count(rebates, row + 1) > 0);
}

// Before the player's first purchase, the hint tells him what else he gets for it.
void RechargeBorder::buy(Object* button, bool wantsHint, const char* hint)
{
    // Takes its own Ref to the product, since the question can stay open while build() replaces
    // the button that carried it.
    auto pay = [item = Ref<GemInfoItem>(as<Node>(button)->getUserObject<GemInfoItem>())](Object*) { Cashier::instance()->pay(item); };
    if (!wantsHint || !isNewCustomer())
        return pay(nullptr);
    PromptDialogLayer::ask(Global::translate(hint), "ok", pay);
}

void RechargeBorder::showInfo()
{
    struct Line {
        const char* key;
        bool isTitle;
        int value;
    };
    // The order of the entries is the order of the labels in the layout, whose tags begin at 1, so
    // a line can't be moved or left out here alone. Titles are translated without their value.
    constexpr Line lines[] = { { "month_card_award_daily_title", true, 0 }, { "month_card_daily_gems", false, MonthCardGifts::gems },
        { "month_card_daily_honour", false, MonthCardGifts::reputation }, { "month_card_award_buff_title", true, 0 },
        { "exp_get_buff", false, MonthCardGifts::moreExperience }, { "ship_build_buff", false, MonthCardGifts::lessTime },
        { "building_build_buff", false, MonthCardGifts::lessTime }, { "tech_speed_buff", false, MonthCardGifts::lessTime },
        { "month_card_frame_title", true, 0 }, { "month_card_frame_unlock", false, 0 } };
    Ref<Node> panel = LayoutReader::read("monthCardInfo.ccbi").root;
    int tag = 1;
    for (const Line& line : lines)
        setLabel(*panel, tag++, line.isTitle ? Global::translate(line.key) : Global::translate(line.key, line.value));
    panel->setAnchorPoint(0.5f, 0.5f);
    panel->setPosition(getContentSize().width / 2, getContentSize().height / 2);
    auto pane = GlassPane::create();
    pane->setCloseType(GlassPane::ZoomOut);
    pane->addChild(panel);
    Director::instance().getRunningScene()->addChild(pane, ZOrder::dialogs);
    NodeTranslator::transZoomIn(panel.get());
    // The flag isn't a member of this screen, so showMonthCard() leaves the mark out after later
    // builds too. The mark that is on the panel now has to be removed separately.
    MonthCardRules::isShowMonthAni = false;
    m_welfare->removeChildByTag(attention);
}

// Shows how far the player is from the next VIP level, and marks the packages if he can buy one or his VIP level is new.

void RechargeBorder::flushVipProgress()
{
    m_vipHeader->getChildByTag(PackagesMark)
        ->setVisible(Global::player->getVipRestrictedToBuyWarn() || VIPDailyAndWeeklyPackageDataManager::instance().getIsHaveCanBuy());
    VipProgress::flushVipProgress(*m_vipHeader);
}

void RechargeBorder::createPrivilegeNode()
{
    m_privileges = LayoutReader::read("vip_privilege.ccbi", this).root;
    m_privileges->setPosition(listLeft, m_top - gap - m_privileges->getContentSize().height);
    m_root->addChild(m_privileges);
    // The levels begin at 0 and the tags of their buttons at 1.
    for (int level = 0; level <= highestVipLevel; ++level)
        m_privileges->getChildByPath<MenuItem>({ LevelButtons, level + 1 })->setHandler([this, level](Object*) { showVipLevel(level); });
    swayArrows(*m_privileges->getChildByPath({ Arrows, PreviousLevel }), *m_privileges->getChildByPath({ Arrows, NextLevel }));
    addPrivilegePages();
}

void RechargeBorder::addPrivilegePages()
{
    Node* place = m_privileges->getChildByTag(PagesPlace);
    const Size size = place->getContentSize();
    auto pages = Node::create();
    pages->setContentSize(size.width * highestVipLevel, size.height);
    for (int level = 0; level <= highestVipLevel; ++level) {
        // Each text can be scrolled up and down within a page that itself moves sideways. Its tag
        // is the level, by which showVipLevel() finds it again.
        auto text = createScrollArea(createPrivileges(level, size.width), size.height);
        text->setTouchSwallowing(false); // lets a drag to the side turn the page
        // Puts a text that is lower than the page at the upper edge: one of 300 in a page 500 high
        // gets a y of 200.
        text->setPosition(size.width * static_cast<float>(level), size.height - text->getContentSize().height);
        pages->addChild(text, 0, level);
    }
    m_vipPages = CCScrollViewRewrite::create(size, pages);
    m_vipPages->setDirection(ScrollDirection::Horizontal);
    m_vipPages->setPaged(true);
    m_vipPages->setDelegate(this);
    place->addChild(m_vipPages);
}

Ref<Node> RechargeBorder::createPrivileges(int level, float width)
{
    constexpr float left = 77, lineGap = 10; // this gap is small enough that the text of the highest level fits the panel
    std::vector<Ref<Label>> lines;
    float y = 0;
    // The translation holds all the lines of a level in one string, split at each bar. The first
    // loop only measures them, because y grows upwards and the first line can't be placed before
    // the total height is known. Lines of 30 and 60 make 110 with their gaps, so the first begins
    // at 110 and the second at 70.
    for (const std::string& line : str_kit::split(Global::translate("VIP" + std::to_string(level)), "|")) {
        lines.push_back(Label::create(line, "Helvetica", 24, { 470, 0 }, HorizontalAlignment::Left));
        y += lines.back()->getContentSize().height + lineGap;
    }
    auto text = Node::create();
    text->setContentSize(width, y);
    for (const Ref<Label>& line : lines) {
        line->setColor(Global::globalOrange);
        line->setAnchorPoint(0, 1);
        line->setPosition(left, y);
        auto bullet = Sprite::createWithSpriteFrameName("special_flag.png");
        bullet->setPosition(left - 22, y - 15);
        text->addChild(line);
        text->addChild(bullet);
        y -= line->getContentSize().height + lineGap;
    }
    return text;
}

void RechargeBorder::showVipLevel(int level, bool glides)
{
    // The arrows ask for one level more or less without looking at the ends. At level 0 a request
    // for -1 stays at 0.
    markVipLevel(std::clamp(level, 0, highestVipLevel));
    // The level and the current page agree before the offset moves, so scrollViewDidScroll() finds
    // no difference to act on.
    m_vipPages->setCurrPage(m_vipLevel);
    // The container moves left to bring a later page into view: level 3 with pages 500 wide needs
    // an offset of -1500.
    const Point offset { -m_vipPages->getContentSize().width * static_cast<float>(m_vipLevel), 0 };
    if (glides)
        m_vipPages->setContentOffsetInDuration(offset, 0.5f);
    else
        m_vipPages->setContentOffset(offset);
    auto* text = m_vipPages->getContainer()->getChildByTag<ScrollView>(m_vipLevel);
    text->setContentOffset(text->getMinContainerOffset()); // begins with the text's first line
}

void RechargeBorder::markVipLevel(int level)
{
    m_vipLevel = level;
    m_privileges->getChildByTag<Sprite>(LevelIcon)->setSpriteFrame(VipProgress::iconOf(m_vipLevel));
    m_privileges->getChildByPath({ Arrows, PreviousLevel })->setVisible(m_vipLevel > 0);
    m_privileges->getChildByPath({ Arrows, NextLevel })->setVisible(m_vipLevel < highestVipLevel);
    for (int other = 0; other <= highestVipLevel; ++other)
        markTab(*m_privileges->getChildByPath<MenuItem>({ LevelButtons, other + 1 }), other == m_vipLevel);
}

void RechargeBorder::scrollViewDidScroll(Scroller*)
{
    // Follows the player when he drags to another page. It only marks the new level and doesn't
    // call showVipLevel(), which would set the offset in the middle of the drag.
    if (m_vipPages && m_vipPages->getCurrPage() != m_vipLevel)
        markVipLevel(m_vipPages->getCurrPage());
}

void RechargeBorder::change(Object*, int code)
{
    switch (code) {
    case PlayerPushes::eventRebates:
        return showRebates();
    case VIPDailyAndWeeklyPackageDataManager::eventFreeTaken:
        // Stamps all the waiting slots, since the package is taken in one go. justTaken() wouldn't
        // do here, because it reads the bits of the first purchase.
        return stamp(m_waitingSlots, freePackage());
    case VIPDailyAndWeeklyPackageDataManager::eventRestrictedBought:
    case VIPDailyAndWeeklyPackageDataManager::eventBought:
    case FirstRechargeHandler::eventMark:
    case MainScene::eventResourcesShown:
    case Island::eventResources:
    case Player::eventVipLevel:
        return flushVipProgress();
    case PlayerPushes::eventMonthCard:
        return showMonthCard();
    // Here the code leads to a plain build. When it comes with a list of rewards, changeO() deals
    // with it and leaves the build to the end of the stamping.
    case FirstRechargeHandler::eventChanged:
    case Player::eventChanged:
    case LoginHandle::eventLoaded:
        return build();
    }
}

void RechargeBorder::changeO(Object*, int code, Object* object)
{
    if (code == Cashier::eventPrices)
        showPrices();
    auto* rewards = as<AwardList>(object);
    if (code != FirstRechargeHandler::eventChanged || !rewards)
        return;
    // justTaken() compares the slots noted at the last build with the player's bits, so those bits
    // must be up to date by now and m_waitingSlots must not have been collected anew.
    stamp(justTaken(), rewards->value);
}

// Tells the player that he has got the gift pack on offer. He also gets it if he buys its gem pack on this screen.
void RechargeBorder::changeI(Object*, int code, int)
{
    if (code == CheapGiftPacks_Manager::eventBought)
        showDialog("giftpacks_came", Global::translate("giftpacks_title"));
}

void RechargeBorder::close()
{
    // A second call while the screen slides away would note and fire everything again.
    if (isClosing())
        return;
    // While getVipRestrictedToBuyWarn is set, the player hasn't seen yet what his new VIP level offers, so the mark
    // stays.
    if (!Global::player->getVipRestrictedToBuyWarn())
        VIPDailyAndWeeklyPackageDataManager::noteSeen();
    // Comes after noteSeen(), so that those who listen for the mark find the new state when they
    // look. This screen answers the event too, with flushVipProgress(), and so its header must
    // still exist.
    fire(FirstRechargeHandler::eventMark);
    SlidingScreen::close();
}
