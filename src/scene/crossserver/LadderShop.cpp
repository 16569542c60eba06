/*
 * Shows the goods that ladder tokens buy as a scrolling list, above a foot with the token count
 * and a countdown to the next goods. init builds both parts, then flush fills them from
 * CrossServerChallenge, while tick renews just the countdown each second. The list gets its rows
 * from createInfoNode, and a row's button leads to buyServerWarPerShopProp, which sends the
 * purchase. A purchase changes nothing here by itself: the new count and stock appear when change
 * receives an event and fills the screen again.
 */
#include "scene/crossserver/LadderShop.h"

#include "client/ClientHelpers.h"
#include "decor/GraySprite.h"
#include "engine/draw/Sprite.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/Tell.h"
#include "game/crossserver/CrossServerChallenge.h"
#include "game/crossserver/CrossServerChallengeHandler.h"
#include "game/login/LoginHandle.h"
#include "game/reward/RewardLook.h"
#include "kit/str_kit.h"
#include "ui/ListPlace.h"
#include "ui/SetLabel.h"

#include <algorithm>

using namespace engine;

namespace {

enum FootPart { Tokens = 2, NextGoods }; // nodes of serverWarPer_shop_info_1.ccbi
const CrossServerChallenge& ladder() { return CrossServerChallenge::instance(); }

} // namespace

bool LadderShop::init(Size size)
{
    if (!GameScreen::init())
        return false;
    m_foot = LayoutReader::read("serverWarPer_shop_info_1.ccbi").root;
    addChild(m_foot);
    float footHeight = m_foot->getContentSize().height;
    // The list starts without items and takes the height that the foot leaves; flush puts the
    // goods in.
    m_list = BuildScrollView::create({ listWidth, size.height - footHeight }, {}, this, 6);
    m_list->setPosition(listLeft, footHeight);
    addChild(m_list);
    // Both calls write to m_foot, and flush to m_list too, so they must come after these are made.
    flush();
    tick();
    schedule(&LadderShop::tick, 1);
    return true;
}

void LadderShop::flush()
{
    setLabel(*m_foot, Tokens, std::to_string(ladder().getToken()));
    m_list->reset(ladder().getIntegratePropArray(), this);
}

void LadderShop::tick()
{
    // Once the time has passed, the countdown stays at zero: due at 1000 and now 1005 gives -5,
    // shown as 0.
    int left = std::max(ladder().getFlushIntegratePropListTime() - client::currentRectifiedTimeSeconds(), 0);
    setLabel(*m_foot, NextGoods, Global::translate("officer_shop_next_flush_time") + str_kit::getTimeString(left));
}

Ref<Node> LadderShop::createInfoNode(Object* item)
{
    enum Part { Picture = 1, Name, Description, Left, Price, Buttons, Caption }; // nodes of serverWarPer_shop_prop_item.ccbi
    constexpr float pictureWidth = 96;
    auto* good = as<IntegrateProp>(item);
    bool isLeft = good->getCurrentCanBeBuyNum() > 0;
    RewardLook look = RewardLook::ofSid(good->propSid);
    Ref<Node> row = LayoutReader::read("serverWarPer_shop_prop_item.ccbi").root;
    look.picture({ row->getChildByTag<Sprite>(Picture) }, pictureWidth);
    setLabel(*row, Name, look.name);
    setLabel(*row, Description, look.description);
    setLabel(*row, Left, Global::translate("serverWarPer_shop_remain_num", std::max(good->getCurrentCanBeBuyNum(), 0)));
    setLabel(*row, Price, std::to_string(good->price));
    setLabel(*row, Caption, Global::translate(isLeft ? "prop_buy" : "activity_recruit_have_buy"));
    auto* button = row->getChildByPath<MenuItemSprite>({ Buttons, 1 });
    button->setDisabledImage(GraySprite::createWithSpriteFrameName("menu_golden.png"));
    button->setEnabled(isLeft);
    // The handler keeps the sid, not the good, which is looked up again at the tap, so the row
    // doesn't depend on the record living on.
    button->setHandler([prop = good->propSid](Object*) { buyServerWarPerShopProp(prop); });
    return row;
}

void LadderShop::buyServerWarPerShopProp(int prop)
{
    // A good that is no longer known has no price to compare, so the tap does nothing.
    const IntegrateProp* good = ladder().getIntegrateProp(prop);
    if (!good)
        return;
    // Having exactly the price is enough: 50 tokens buy a good for 50.
    if (ladder().getToken() < good->price)
        return showDialog("serverWarPer_shop_buy_tip");
    make<CrossServerChallengeHandler>()->exChangeIntegrateProp(prop);
}

void LadderShop::change(Object*, int code)
{
    switch (code) {
    case CrossServerChallenge::eventInfo:
    case CrossServerChallenge::eventCounts:
    case CrossServerChallenge::eventShop:
    case CrossServerChallenge::eventReplaced:
    case CrossServerChallenge::eventLoaded:
    case LoginHandle::eventPlayerReplaced:
        flush();
        // The due time may have changed as well, and this shows it without waiting for the next
        // second.
        tick();
    }
}
