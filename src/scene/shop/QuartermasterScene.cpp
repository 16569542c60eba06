/*
 * Sells goods for gems and for honour coins on up to two pages, one for each shop that is open.
 * The goods are kept in QuartermasterSystem: this screen asks for them through
 * QuartermasterHandler and redraws when an event tells of a change. change() makes the pages anew
 * if the open shops differ from those in m_shops, and then refills the lists. Once a second tick()
 * renews the countdowns and asks for new honour goods when the time of the old ones is up.
 */
#include "scene/shop/QuartermasterScene.h"

#include "client/ClientHelpers.h"
#include "decor/GraySprite.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "game/core/Openable.h"
#include "game/core/Questions.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/reward/RewardLook.h"
#include "game/shop/Cashier.h"
#include "game/shop/QuartermasterHandler.h"
#include "kit/str_kit.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of QuartermasterScene.ccbi
enum FooterPart { NextGoods = 1, PurchasesLeft, Owned, MoreCaption, Coin, MoreMenu = 9 };

// Nodes of Quartermaster_infoNode.ccbi
enum RowPart { BuyMenu = 1, Icon, Stock = 4, Currency = 6, Price, Name, BuyCaption, Description = 10, Frame = 12, Badge };
constexpr int buyButton = 2;

constexpr float footerHeight = 84;

} // namespace

const QuartermasterSystem::Shop& QuartermasterScene::dataOf(Shop shop)
{
    const auto& system = QuartermasterSystem::instance();
    return shop == Honour ? system.getHonour() : system.getQuartermaster();
}

// The result is in page order. With both shops open the honour shop is on the second page, but
// alone it takes the first, so the page number doesn't tell which shop a page shows;
// ShopPage::shop does.
std::vector<QuartermasterScene::Shop> QuartermasterScene::openShops()
{
    std::vector<Shop> shops;
    for (Shop shop : { Quartermaster, Honour })
        if (dataOf(shop).isOpen)
            shops.push_back(shop);
    return shops;
}

bool QuartermasterScene::init()
{
    if (!PagedScreen::init("Quartermaster_tittle"))
        return false;
    // Comes before the requests, so that the player can look at the goods that are already known
    // while new ones are on their way.
    initShop();
    if (dataOf(Quartermaster).isOpen && Global::isConnected()) // else the next login tells the goods
        make<QuartermasterHandler>()->getQuartermasterProps();
    if (dataOf(Honour).isOpen)
        askForHonourGoods();
    schedule(&QuartermasterScene::tick, 1);
    noteSeen();
    return true;
}

// Notes that the player has seen the goods, and tells the button that led here, so that it shines no more.
void QuartermasterScene::noteSeen()
{
    const auto& system = QuartermasterSystem::instance();
    if (system.hasSeenGoods())
        return;
    // The goods have to count as seen before the event goes out. change() answers this same event
    // with flush(), which calls noteSeen() again, and only the check above ends that round.
    system.noteSeenGoods();
    fire(QuartermasterSystem::eventQuartermaster);
}

// Makes a page for each shop that is open, in place of the former pages.
void QuartermasterScene::initShop()
{
    // Needs the former contents of m_shops, so the vector is cleared only afterwards. A page
    // without a list hasn't been made yet and leaves nothing to remove.
    for (Page page : { FirstPage, SecondPage })
        if (static_cast<std::size_t>(page) < m_shops.size() && m_shops[page].list) {
            removeChild(m_shops[page].list->getParent());
            setPage(page, nullptr);
        }
    m_shops.clear();
    std::vector<const char*> captions;
    for (Shop shop : openShops()) {
        m_shops.push_back({ shop, nullptr, nullptr });
        captions.push_back(shop == Honour ? "honour_shop" : "Quartermaster_shop");
    }
    setCaptions(captions);
    if (!m_shops.empty())
        choose(FirstPage);
}

Ref<Node> QuartermasterScene::makePage(Page page)
{
    if (static_cast<std::size_t>(page) >= m_shops.size())
        return nullptr;
    ShopPage& shop = m_shops[page];
    auto node = Node::create();
    node->setContentSize(pageSizeWithMargins());
    shop.list = BuildScrollView::create({ listWidth, pageSize().height - footerHeight }, dataOf(shop.shop).goods, this, 6);
    shop.list->setPosition(listLeft, footerHeight);
    node->addChild(shop.list);
    shop.footer = LayoutReader::read("QuartermasterScene.ccbi", this).root;
    // Both shops use the same footer layout. These parts speak of honour coins and of the
    // purchases left, so they are hidden in the other shop.
    for (int tag : { PurchasesLeft, Owned, MoreCaption, Coin, MoreMenu })
        shop.footer->getChildByTag(tag)->setVisible(shop.shop == Honour);
    node->addChild(shop.footer);
    // Fills the new footer at once instead of up to a second later. shop.footer must be set by
    // now, because tick() passes over pages without one.
    tick();
    return node;
}

Ref<Node> QuartermasterScene::createInfoNode(Object* item)
{
    Ref<ShopGood> good(as<ShopGood>(item));
    RewardLook look = RewardLook::ofSid(good ? good->propSid : 0);
    if (look.name.empty())
        return nullptr;
    // The item doesn't say which shop it belongs to, so the row looks for it among the honour
    // goods.
    bool isHonour = std::ranges::count(dataOf(Honour).goods, good);
    // Stock counts only in the quartermaster's shop. An honour good with a surplusNum of 0 can
    // still be bought, as long as buyState isn't set and the player has purchases left.
    bool isSoldOut = !isHonour && good->surplusNum < 1;
    bool canBuy = !isSoldOut && !good->buyState && (!isHonour || QuartermasterSystem::instance().getHonourOverplusBuyTimes() > 0);
    Ref<Node> row = LayoutReader::read("Quartermaster_infoNode.ccbi").root;
    look.picture({ row->getChildByTag<Sprite>(Icon), row->getChildByTag<Sprite>(Frame), row->getChildByTag<Sprite>(Badge) }, 92, 30);
    setLabel(*row, Name, look.name + " x" + std::to_string(good->propNum));
    setLabel(*row, Description, look.description);
    setLabel(*row, Price, std::to_string(good->propPrice));
    // A good that the player has bought says so even if it is sold out as well. An honour good
    // keeps the usual caption when no purchases are left, and only its button is disabled.
    setLabel(*row, BuyCaption, Global::translate(good->buyState ? "activity_recruit_have_buy" : isSoldOut ? "sold_out" : "prop_buy"));
    if (isHonour)
        row->getChildByTag<Sprite>(Currency)->setSpriteFrame("honour_coin_small.png");
    else
        setLabel(*row, Stock, Global::translate("only_count") + std::to_string(good->surplusNum) + "/" + std::to_string(good->allNum));
    if (isSoldOut)
        row->getChildByTag<Label>(Stock)->setColor(Global::globalRed);
    auto* button = row->getChildByPath<MenuItemSprite>({ BuyMenu, buyButton });
    button->setDisabledImage(GraySprite::createWithSpriteFrameName("menu_golden.png"));
    button->setEnabled(canBuy);
    // The handler holds its own Ref, so the good outlives an update that drops it from the shop
    // while the row is still on screen.
    button->setHandler([good, isHonour](Object*) { buy(good, isHonour); });
    return row;
}

void QuartermasterScene::buy(const Ref<ShopGood>& good, bool isHonour)
{
    if (isHonour && Global::player->getHonourCoinNum() < good->propPrice)
        return Cashier::instance()->popHonourDialog(good->propPrice);
    if (!isHonour && !Cashier::hasGems(good->propPrice))
        return;
    const std::string name = RewardLook::ofSid(good->propSid).name;
    std::string question = isHonour ? Global::translate("honour_prop_request_buy_tip", good->propPrice, name, good->propNum)
                                    : Global::translate("officer_shop_request_buy_tip", good->propPrice);
    // Compares with isSame and not by pointer, so the purchase also goes through when an update
    // has put an equal object in place of this one.
    auto sure = [good, isHonour](Object*) {
        // The goods can change while the question is open.
        if (std::ranges::none_of(dataOf(isHonour ? Honour : Quartermaster).goods, [&](const auto& sold) { return sold->isSame(*good); }))
            showDialog("offer_gone");
        else if (isHonour)
            make<QuartermasterHandler>()->buyHonourShopProp(*good);
        else
            make<QuartermasterHandler>()->buyQuartermasterProp(*good);
    };
    PromptDialogLayer::create(name + " x" + std::to_string(good->propNum), question, { Global::translate("confirm"), sure, nullptr })
        ->show();
}

MenuItem::Handler QuartermasterScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "openHonourRecharge", [](Object*) { openScreen("HonourRechargeBorder"); } } },
        PagedScreen::onResolveCCBCCMenuItemSelector(name));
}

// Meanwhile the player sees the goods that the game knows, so this request doesn't keep touches away.
void QuartermasterScene::askForHonourGoods()
{
    if (Global::isConnected()) // else the next login tells them
        quietly([] { make<QuartermasterHandler>()->getHonourShopProps(); });
}

void QuartermasterScene::flush()
{
    // A page that isn't made yet can be left out, since makePage() reads the goods when its turn
    // comes.
    for (const ShopPage& page : m_shops)
        if (page.list)
            page.list->reset(dataOf(page.shop).goods, this);
    tick();
    noteSeen();
}

void QuartermasterScene::tick()
{
    const auto& system = QuartermasterSystem::instance();
    for (const ShopPage& page : m_shops) {
        int end = dataOf(page.shop).flushTime;
        int left = std::max(end - client::currentRectifiedTimeSeconds(), 0);
        // Asks once for each flushTime. With a flushTime of 1000, m_askedAt becomes 1000 in the
        // first second at which nothing is left, and a second later the two are equal, so nothing
        // is sent. A later flushTime in the answer starts the next round. The exchange stands last
        // in the condition, so it doesn't run while time is left.
        if (page.shop == Honour && left == 0 && std::exchange(m_askedAt, end) != end)
            askForHonourGoods();
        // Stands after the request, so the honour goods are asked for even if their page hasn't
        // been made yet.
        if (!page.footer)
            continue;
        setLabel(*page.footer, NextGoods, Global::translate("officer_shop_next_flush_time") + str_kit::getTimeString(left));
        setLabel(*page.footer, PurchasesLeft, Global::translate("honour_lost_flush_times", system.getHonourOverplusBuyTimes()));
        auto* coins = page.footer->getChildByTag<Label>(Owned);
        coins->setString(Global::translate("honour_have_HonourCoinNum2", static_cast<long long>(Global::player->getHonourCoinNum())));
        // Keeps the coin to the left of the text, so the width has to be read after the new text
        // is set. A label at 600 that is 140 wide puts the coin at 435.
        page.footer->getChildByTag(Coin)->setPositionX(coins->getPositionX() - coins->getContentSize().width - 25);
    }
}

void QuartermasterScene::change(Object*, int code)
{
    switch (code) {
    case QuartermasterSystem::eventHonourOpen:
        if (dataOf(Honour).isOpen)
            askForHonourGoods();
        [[fallthrough]];
    case Player::eventQuartermaster:
    case QuartermasterSystem::eventQuartermaster:
    case QuartermasterSystem::eventHonour:
        if (openShops().empty())
            return close();
        // initShop() leads back to the first page, so it runs only if the shops themselves have
        // changed. When just the goods differ, the player stays on his page.
        if (!std::ranges::equal(openShops(), m_shops, {}, {}, &ShopPage::shop))
            initShop();
        return flush();
    case QuartermasterSystem::eventHonourUnanswered:
        m_askedAt = -1; // differs from any flushTime, so tick() asks again
        return;
    case Island::eventResources:
    case LoginHandle::eventPlayerReplaced:
        return tick();
    }
}
