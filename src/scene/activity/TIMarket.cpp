/*
 * Sells the island's offers, of which the player can take one. A tap on an offer leads through
 * buy(), which checks the gems and asks for confirmation, to sureBuyItem(), which sends the order.
 * The page then waits for eventBought and builds its rows anew from m_offers. The manager holds
 * the same offers, and both sides must agree, because an order is checked against the manager's
 * list.
 */
#include "scene/activity/TIMarket.h"

#include "decor/BalancedLines.h"
#include "decor/GraySprite.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "engine/text/Label.h"
#include "engine/widget/MenuItemSprite.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "game/activity/TreasurIslandHandler.h"
#include "game/core/Tell.h"
#include "game/login/LoginHandle.h"
#include "game/reward/RewardLook.h"
#include "game/shop/Cashier.h"
#include "scene/EndScreen.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Looked up at each use instead of being kept, because a new login can leave the player without an
// island.
TreasurIslandManager* island() { return ActivityManager::find<TreasurIslandManager>(); }

// Whether the player can still buy something
bool canBuy() { return island() && !island()->isHaveCost() && EfficientPromotionsHandler::secondsLeft(TreasurIslandManager::type) > 0; }

} // namespace

bool TIMarket::init()
{
    if (!island() || !ActivityPage::init("ti_market_title", "promotion_island.png"))
        return false;
    setText(Global::translate("ti_market_info"));
    countDown(TreasurIslandManager::type);
    // The page keeps its own references to the offers, so that it can give them back to the
    // manager after a login.
    m_offers = island()->getMarketItemArray();
    showList(m_offers, this);
    return true;
}

void TIMarket::close()
{
    if (!canBuy())
        return ActivityPage::close();
    // The question can outlast the page. The weak reference is null then, and the answer does
    // nothing.
    auto leave = [market = Weak<TIMarket>(this)](Object*) {
        if (market)
            market->ActivityPage::close();
    };
    PromptDialogLayer::ask(Global::translate("ti_market_prompt2"), "confirm", leave);
}

void TIMarket::change(Object*, int code)
{
    if (code == TreasurIslandManager::eventBought)
        showList(m_offers, this);
    if (code == LoginHandle::eventPlayerReplaced) {
        if (!island() || m_hasOrdered) // an order may have been carried out without an answer
            return ActivityPage::close();
        // Without this, sureBuyItem() would no longer find the offers in the manager's list and
        // would refuse each of them.
        island()->setMarketItemArray(m_offers); // a login doesn't tell them
    }
    if (code == TreasurIslandManager::eventOver)
        endScreen(*this);
}

Ref<Node> TIMarket::createInfoNode(Object* item)
{
    // Nodes of Quartermaster_infoNode.ccbi
    enum { Button = 1, Icon, Stock = 4, Coin = 6, Price, Name, State, Description, Frame = 12, Badge };
    constexpr int buyButton = 2;
    // The button's handler uses the offer long after this method has returned, so it needs a
    // reference of its own.
    Ref<MarketItem> offer(static_cast<MarketItem*>(item));
    Ref<Node> row = LayoutReader::read("Quartermaster_infoNode.ccbi").root;
    const RewardLook look = RewardLook::ofSid(offer->getItemSid());
    look.picture({ row->getChildByTag<Sprite>(Icon), row->getChildByTag<Sprite>(Frame), row->getChildByTag<Sprite>(Badge) }, 100, 30);
    setLabel(*row, Name, look.name + " x" + std::to_string(offer->getItemNum()));
    fit(*row->getChildByTag<Label>(Name), 300);
    setLabel(*row, Description, look.description);
    setLabel(*row, Price, std::to_string(offer->getItemPrice()));
    // Once the player has bought something, the offers fall into two groups: the bought one loses
    // its button and is labelled as bought, and the others keep a gray, disabled button. Before
    // that, each row can be tapped.
    const bool isLocked = !offer->getBuyState() && island()->isHaveCost();
    setLabel(*row, State, Global::translate(offer->getBuyState() ? "activity_recruit_have_buy" : isLocked ? "ti_market_prompt1" : "buy"));
    auto* button = row->getChildByPath<MenuItemSprite>({ Button, buyButton });
    button->setVisible(!offer->getBuyState());
    button->setDisabledImage(GraySprite::createWithSpriteFrameName("menu_golden.png"));
    button->setEnabled(!isLocked);
    button->setHandler([this, offer](Object*) { buy(offer); });
    return row;
}

void TIMarket::buy(const Ref<MarketItem>& item)
{
    if (!Cashier::hasGems(item->getItemPrice()))
        return;
    const std::string name = RewardLook::ofSid(item->getItemSid()).name + " x" + std::to_string(item->getItemNum());
    PromptDialogLayer::create(name, Global::translate("officer_shop_request_buy_tip", item->getItemPrice()),
        { Global::translate("confirm"), { this, [this, item](Object*) { sureBuyItem(item); } }, nullptr })
        ->show();
}

// Buys the item, unless the market has closed while the player was asked.
void TIMarket::sureBuyItem(const Ref<MarketItem>& item)
{
    // Time runs on while the confirmation is open, so everything is checked again here. canBuy()
    // must come first, since it also makes sure that island() isn't null for the search.
    if (!canBuy() || std::ranges::find(island()->getMarketItemArray(), item) == island()->getMarketItemArray().end())
        return showDialog("not_sold");
    // This is never taken back: after an order, a new login closes the page instead of offering
    // the goods a second time.
    m_hasOrdered = true;
    make<TreasurIslandHandler>()->requestMarketItem(*item);
}
