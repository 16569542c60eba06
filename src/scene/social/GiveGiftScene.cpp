/*
 * A popup for giving another player a gift that is paid in honour coins. ask fetches the
 * receiver's card first, and the popup is made only when that arrives; init then shows the card,
 * the coins owned and a grid of gifts. A gift's button leads to giveGiftTo, which checks the
 * coins, asks for confirmation and hands the gift to SocialHandler.
 */
#include "scene/social/GiveGiftScene.h"

#include "dialogs/Asker.h"
#include "dialogs/OnTop.h"
#include "dialogs/PromptDialogLayer.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/Openable.h"
#include "game/login/LoginHandle.h"
#include "game/main/PlayerHandler.h"
#include "game/shop/Cashier.h"
#include "game/social/SocialHandler.h"
#include "game/social/SocialRules.h"
#include "sample/Factories.h"
#include "sample/island/Island.h"
#include "sample/prop/Prop.h"
#include "sample/role/Player.h"
#include "scene/social/PlayerCardView.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

// Nodes of honour_give_gift_scene.ccbi
constexpr int cards = 3; // tag of the place for the gifts
constexpr int coinsLabel = 4;
enum OfCard { Icon = 1, GiveMenu, Name, Description, Price = 6 }; // nodes of honour_gift.ccbi

} // namespace

void GiveGiftScene::ask(const std::string& name)
{
    make<PlayerHandler>()->getPlayerInfo(name, [asker = Asker()](const PlayerCard& receiver) {
        // The card arrives later than the request, and no popup opens if the asker is gone by
        // then.
        if (!asker.isThere())
            return;
        auto popup = make<GiveGiftScene>();
        if (popup->init(receiver))
            popup->show(zOnTop());
    });
}

bool GiveGiftScene::init(const PlayerCard& receiver)
{
    if (!PopupScreen::init("honour_give_gift_scene.ccbi"))
        return false;
    m_receiver = receiver.name;
    auto view = PlayerCardView::create(receiver, { PlayerCardView::Alliance, PlayerCardView::Power });
    view->setPosition(0, m_root->getContentSize().height - view->getContentSize().height - 60);
    m_root->addChild(view);
    showCoins();
    initGift();
    return true;
}

MenuItem::Handler GiveGiftScene::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(
        name, { { "close", { this, &GiveGiftScene::close } }, { "openRecharge", [](Object*) { openScreen("HonourRechargeBorder"); } } });
}

void GiveGiftScene::showCoins() { setText(coinsLabel, std::to_string(Global::player->getHonourCoinNum())); }

void GiveGiftScene::initGift()
{
    constexpr float iconSize = 70;
    constexpr int columns = 2;
    const std::vector<int>& gifts = GiveGiftSceneRules::giveGiftArray; // sids and prices in turn
    Node* place = part({ cards });
    // Steps over pairs: { 11, 5, 12, 8 } gives gift 11 for 5 coins and gift 12 for 8. Testing i +
    // 1 leaves out a last sid that has no price.
    for (std::size_t i = 0; i + 1 < gifts.size(); i += 2) {
        int sid = gifts[i];
        int price = gifts[i + 1];
        const auto* gift = PropFactory::instance()->getSample<Prop>(sid);
        if (!gift)
            continue;
        Ref<Node> card = LayoutReader::read("honour_gift.ccbi").root;
        auto* icon = card->getChildByTag<Sprite>(Icon);
        icon->setSpriteFrame(gift->getIcon());
        Size size = icon->getContentSize();
        // Fits the longer side to 70, so an icon of 140 by 100 is halved; the 1 avoids a division
        // by zero for an empty size.
        icon->setScale(iconSize / std::max({ size.width, size.height, 1.f }));
        setLabel(*card, Name, Global::translate(gift->getName()));
        setLabel(*card, Description, Global::translate(gift->getDescription()));
        setLabel(*card, Price, std::to_string(price));
        card->getChildByPath<MenuItem>({ GiveMenu, 1 })->setHandler([this, sid, price](Object*) { giveGiftTo(sid, price); });
        // The cell follows from the place in the array, so a sid without a sample leaves its cell
        // empty. For i = 6 the number is 3, which is the second column of the second row from the
        // top.
        auto number = static_cast<int>(i) / 2;
        Size cell = card->getContentSize();
        card->setPosition(static_cast<float>(number % columns) * (cell.width + 6),
            place->getContentSize().height - static_cast<float>(number / columns + 1) * (cell.height + 6));
        place->addChild(card);
    }
}

void GiveGiftScene::giveGiftTo(int sid, int price)
{
    // Compares the price with the coins owned at the press, not with those owned when the popup
    // opened.
    if (Global::player->getHonourCoinNum() < price)
        return Cashier::instance()->popHonourDialog(price);
    // The sample is used without a null test, because initGift makes a button only for a sid that
    // has one.
    std::string gift = Global::translate(PropFactory::instance()->getSample<Prop>(sid)->getName());
    // Copies the receiver's name instead of capturing this, so the answer to the prompt does not
    // depend on the popup.
    auto give = [sid, price, receiver = m_receiver](Object*) { make<SocialHandler>()->giveGiftToPlayer(sid, price, receiver); };
    PromptDialogLayer::ask(Global::translate("honour_give_gift_tip", price, gift, m_receiver), "confirm", give);
}

void GiveGiftScene::change(Object*, int code)
{
    if (code == Island::eventResources || code == LoginHandle::eventPlayerReplaced)
        showCoins();
}
