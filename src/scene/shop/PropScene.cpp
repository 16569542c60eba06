/*
 * Shows the player's bag, the market and the limited offers as tabs over a set of scroll lists. A
 * tap on a tab or a kind sets m_tab or m_kind, then lays out the tabs again and shows the list for
 * that pair, which is built on first use and kept in m_lists. Events reach change(), which refills
 * the lists built so far. Once a second tick() renews the footer and notices when the limited
 * offers begin or end.
 */
#include "scene/shop/PropScene.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/OnTop.h"
#include "engine/text/Label.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerPushes.h"
#include "kit/str_kit.h"
#include "sample/Factories.h"
#include "sample/prop/LimiteProp.h"
#include "sample/prop/NormalProp.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "scene/EmptySign.h"
#include "scene/Tabs.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

#include <algorithm>
#include <tuple>

using namespace engine;

namespace {

// Nodes of propBorder.ccbi
constexpr int title = 3;
constexpr int menu = 5;
constexpr int firstTab = 13;
constexpr int firstTabLabel = 30;
constexpr int firstKind = 17;
constexpr int firstKindLabel = 21;
constexpr int footer = 33;
constexpr int saleSign = 34;

constexpr float tabWidth = 201;
constexpr float headHeight = 200; // height of the title, the tabs and the row with the kinds of props
constexpr float headWithoutKinds = 126;
constexpr float footerHeight = 44;
constexpr int fullBag = 400;

constexpr int eventMarket = 1097; // asks this screen to show the market

constexpr const char* tabNames[] = { "bundle", "market", "prop_scene_buy_limit_title" };
constexpr const char* kindNames[] = { "buffText", "chestText", "stuffText", "otherText" };

Delegating<PropScene> propScene("PropScene");

} // namespace

void PropScene::open(Object* tab)
{
    if (!init())
        return;
    if (auto* wanted = as<Integer>(tab))
        choose(static_cast<Tab>(wanted->value));
    slideIn(zOnTop());
}

bool PropScene::init()
{
    if (!SlidingScreen::init("propBorder.ccbi"))
        return false;
    setLabel(*m_root, title, Global::translate("prop"));
    for (int tab = 0; tab < 3; ++tab)
        setLabel(*m_root, firstTabLabel + tab, Global::translate(tabNames[tab]));
    for (int kind = 0; kind < kinds; ++kind) {
        setLabel(*m_root, firstKindLabel + kind, Global::translate(kindNames[kind]));
        m_root->getChildByPath<MenuItem>({ menu, firstKind + kind })->setHandler([this, kind](Object*) { chooseKind(kind); });
    }
    choose(Bundle);
    schedule(&PropScene::tick, 1);
    return true;
}

MenuItem::Handler PropScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", { this, &PropScene::close } }, { "choiceBundle", [this](Object*) { choose(Bundle); } },
            { "choiceMarket", [this](Object*) { choose(Market); } }, { "choiceLimited", [this](Object*) { choose(Limited); } } });
}

// Props that the player can use come first.
std::vector<int> PropScene::ownedProps()
{
    std::vector<const Prop*> props;
    for (const Ref<Prop>& prop : Global::player->getPropArray())
        props.push_back(prop.get());
    // False sorts before true, so usable props lead, then the sort id and the sid decide. Props
    // with the same sid end up side by side as long as they agree in the first two values. The
    // loop below needs that, since it compares only with the last sid it kept: 7, 7, 9 becomes 7,
    // 9.
    std::ranges::stable_sort(props, {}, [](const Prop* prop) { return std::tuple(!prop->isUseable(), prop->getSortId(), prop->getSid()); });
    std::vector<int> sids;
    for (const Prop* prop : props)
        if (sids.empty() || sids.back() != prop->getSid())
            sids.push_back(prop->getSid());
    return sids;
}

// Props whose price is reduced come first.
std::vector<int> PropScene::soldProps()
{
    const std::vector<int>& all = Global::player->getShopList();
    // The list is read from its end, and the partition keeps that order within both groups. With
    // 1, 2, 3, 4 in the shop list and only 2 on sale, the result is 2, 4, 3, 1.
    std::vector<int> sids(all.rbegin(), all.rend());
    const auto& onSale = Global::player->getDiscountPropList();
    std::ranges::stable_partition(
        sids, [&onSale](int sid) { return std::ranges::any_of(onSale, [sid](const auto& prop) { return prop->getSid() == sid; }); });
    return sids;
}

ListItems PropScene::itemsOf(Tab tab, int kind)
{
    ListItems items;
    if (tab == Limited) {
        for (const Ref<LimiteProp>& offer : Global::player->getLimitePropList())
            items.push_back(make<PropEntry>(PropEntry::Limited, offer->getSid()));
        return items;
    }
    for (int sid : tab == Bundle ? ownedProps() : soldProps()) {
        // A sid without a sample gets no row. Kind 0 lets every type through, while the kinds 1 to
        // 3 must equal the type of the prop.
        const auto* prop = PropFactory::instance()->getSample<Prop>(sid);
        if (prop && (kind == 0 || prop->getType() == kind))
            items.push_back(make<PropEntry>(tab == Bundle ? PropEntry::Owned : PropEntry::Sold, sid));
    }
    return items;
}

bool PropScene::hasLimitedOffers()
{
    return !Global::player->getLimitePropList().empty()
        && EfficientPromotionsHandler::secondsLeft(EfficientPromotionsHandler::limitedOffers) > 0;
}

void PropScene::choose(Tab tab)
{
    // Limited gives way to the bag when no offer runs. tick() and flush() rely on this: they call
    // choose(m_tab), and that moves the player off the Limited tab once its offers have ended.
    m_tab = tab == Limited && !hasLimitedOffers() ? Bundle : tab;
    showTabs();
    showList();
}

void PropScene::chooseKind(int kind)
{
    m_kind = kind;
    showTabs();
    showList();
}

void PropScene::showTabs()
{
    int count = hasLimitedOffers() ? 3 : 2;
    for (int tab = 0; tab < 3; ++tab) {
        auto* item = m_root->getChildByPath<MenuItem>({ menu, firstTab + tab });
        auto* label = m_root->getChildByTag(firstTabLabel + tab);
        // Centres the tabs that show: two of them stand 100.5 to the left and right of the middle,
        // three stand at -201, 0 and 201 from it.
        float x = getContentSize().width / 2 + tabWidth * (static_cast<float>(tab) - static_cast<float>(count - 1) / 2);
        item->setVisible(tab < count);
        label->setVisible(tab < count);
        item->setPositionX(x);
        label->setPositionX(x);
        markTab(*item, tab == m_tab);
        if (tab == Market)
            m_root->getChildByTag(saleSign)->setPositionX(x + 72);
    }
    m_root->getChildByTag(saleSign)->setVisible(!Global::player->getDiscountPropList().empty());
    for (int kind = 0; kind < kinds; ++kind) {
        auto* item = m_root->getChildByPath<MenuItem>({ menu, firstKind + kind });
        item->setVisible(m_tab != Limited);
        m_root->getChildByTag(firstKindLabel + kind)->setVisible(m_tab != Limited);
        markTab(*item, kind == m_kind);
    }
}

void PropScene::showList()
{
    // Limited offers have no kinds, so their key holds 0 whatever m_kind is. Otherwise each kind
    // would get its own copy of the same list.
    auto chosen = std::pair(m_tab, m_tab == Limited ? 0 : m_kind);
    // The lookup adds an empty entry for a new key. It must be filled before the loop below or
    // flush() walks the map, because both call through every pointer in it.
    Ref<BuildScrollView>& list = m_lists[chosen];
    if (!list) {
        constexpr int batch = 10;
        float height = getContentSize().height - footerHeight - (m_tab == Limited ? headWithoutKinds : headHeight);
        list = BuildScrollView::create({ listWidth, height }, itemsOf(m_tab, m_kind), this, 6, {}, 4, true, batch, batch, 500, 1000);
        list->setPosition(listLeft, footerHeight);
        m_root->addChild(list);
    }
    for (auto& [place, other] : m_lists)
        other->setVisible(place == chosen);
    if (m_empty)
        std::exchange(m_empty, nullptr)->removeFromParent();
    if (list->size() == 0) {
        m_empty = addEmptySign(
            *m_root, m_tab == Bundle ? "bundleNoProps" : "marketNoProps", { getContentSize().width / 2, getContentSize().height / 2 });
    }
    showFooter();
}

// Shows how full the bag is, or how long an offer lasts.
void PropScene::showFooter()
{
    auto* label = m_root->getChildByTag<Label>(footer);
    if (m_tab == Bundle) {
        // Counts rows, so several props with one sid count once. Only kind 0 covers the whole bag,
        // which is why the limit of 400 and the red colour apply to that kind alone.
        int count = static_cast<int>(itemsOf(Bundle, m_kind).size());
        bool isFull = m_kind == 0 && count >= fullBag;
        label->setColor(isFull ? Color3 { 255, 0, 0 } : Color3 { 255, 255, 255 });
        return label->setString(
            m_kind == 0 ? Global::translate("bag_room", count, fullBag) : Global::translate("alliance_challenge_prop_num", count));
    }
    int left = EfficientPromotionsHandler::secondsLeft(
        m_tab == Limited ? EfficientPromotionsHandler::limitedOffers : EfficientPromotionsHandler::sale);
    // The time of the sale can still run while no prop is reduced. The footer of the market stays
    // blank then.
    bool isOn = left > 0 && (m_tab == Limited || !Global::player->getDiscountPropList().empty());
    label->setColor(Global::globalGreen);
    const char* text = m_tab == Limited ? "efficient_promotions_time" : "market_sale_time";
    label->setString(isOn ? Global::translate(text) + str_kit::getTimeString(left) : "");
}

void PropScene::flush()
{
    // Hidden lists are refilled too, since showList() doesn't renew a list that exists already.
    // choose() has to come afterwards, because it looks at the size of the list to decide on the
    // sign for an empty one.
    for (auto& [place, list] : m_lists)
        list->reset(itemsOf(place.first, place.second), this);
    choose(m_tab);
}

void PropScene::tick()
{
    // The visibility of the third tab records what showTabs() found last time, so the tabs are
    // laid out again only when the offers have begun or ended since then.
    bool isTabShown = m_root->getChildByPath({ menu, firstTab + Limited })->isVisible();
    if (isTabShown != hasLimitedOffers())
        choose(m_tab);
    EfficientPromotionsHandler::dropEnded(); // the sale, for instance, ends while the screen is open
    showFooter();
}

void PropScene::change(Object*, int code)
{
    switch (code) {
    case eventMarket:
        return choose(Market);
    case PlayerPushes::eventLimitedOffers: {
        // Must be read before flush(), which makes the tab visible. After that, offers that have
        // just begun would look like old ones, and the screen wouldn't turn to them.
        bool isNew = hasLimitedOffers() && !m_root->getChildByPath({ menu, firstTab + Limited })->isVisible();
        flush();
        return isNew ? choose(Limited) : void();
    }
    case PlayerPushes::eventBag:
    case PlayerPushes::eventSale:
    case Player::eventChanged:
    case LoginHandle::eventLoaded:
        return flush();
    }
}
