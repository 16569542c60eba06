/*
 * Fetches the goods of both shops, buys them and passes the answers on to QuartermasterSystem. The
 * orders name no separate action id, and action() tells the answers apart by the number of the
 * request. Where an answer changes the system, that happens before the event is fired, so
 * listeners find the new state.
 */
#include "game/shop/QuartermasterHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Questions.h"
#include "game/core/Tell.h"
#include "game/shop/PropHandler.h"

using client::IoBuffer;

void QuartermasterHandler::ask(int list) { access(ServerPort::activity, command(list)); }

void QuartermasterHandler::getQuartermasterProps() { ask(ActivityRequest::GetGoodsForGems); }

void QuartermasterHandler::getHonourShopProps() { ask(ActivityRequest::GetGoodsForHonour); }

void QuartermasterHandler::buyQuartermasterProp(const ShopGood& good)
{
    // Kept as a copy, because action() takes the sid and the number for its text from here, not
    // from the answer.
    m_good = good;
    order(ServerPort::shop, command(ShopRequest::BuyForGems).number16(good.propSid).byte(good.propId));
}

void QuartermasterHandler::buyHonourShopProp(const ShopGood& good)
{
    m_good = good;
    // These are the same three values that isSame() compares; propId plays no part in this shop.
    order(ServerPort::shop, command(ShopRequest::BuyForHonour).number16(good.propSid).number16(good.propNum).number16(good.propPrice));
}

void QuartermasterHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    if (!reply) {
        // Only the honour list has an event for a lost answer; the failure is told to the player
        // in either case.
        if (event.actionId() == ActivityRequest::GetGoodsForHonour && wasLost(event))
            fire(QuartermasterSystem::eventHonourUnanswered);
        return tellFailure(event);
    }
    auto& shops = QuartermasterSystem::instance();
    switch (event.actionId()) {
    case ActivityRequest::GetGoodsForGems:
        shops.bytesReadQuartermasterData(reply);
        return fire(QuartermasterSystem::eventQuartermaster);
    case ActivityRequest::GetGoodsForHonour:
        shops.bytesReadHonourData(reply);
        return fire(QuartermasterSystem::eventHonour);
    case ShopRequest::BuyForGems: // a push tells what the shop still has
        toastText(PropHandler::boughtText(m_good.propSid, m_good.propNum));
        return fire(QuartermasterSystem::eventQuartermaster);
    case ShopRequest::BuyForHonour:
        shops.noteHonourPurchase(m_good);
        toastText(PropHandler::boughtText(m_good.propSid, m_good.propNum));
        return fire(QuartermasterSystem::eventHonour);
    }
}
