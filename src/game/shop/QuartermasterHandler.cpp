/*
 * Sends the orders of both shops and handles their replies. A purchase first puts the good into
 * m_good, because action() takes what was bought from there and not from the reply. Replies are
 * told apart by the action number given with the order. Lists go into QuartermasterSystem before
 * the event is fired, so its listeners find the new goods.
 */
#include "game/shop/QuartermasterHandler.h"

#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Questions.h"
#include "game/core/Tell.h"
#include "game/shop/PropHandler.h"

using client::IoBuffer;

namespace {

enum Action { BuyForGems = 10, BuyForHonour = 11, ListForGems = 46, ListForHonour = 49 };

} // namespace

void QuartermasterHandler::ask(int list) { access(ServerPort::activity, command(list), list); }

void QuartermasterHandler::getQuartermasterProps() { ask(ListForGems); }

void QuartermasterHandler::getHonourShopProps() { ask(ListForHonour); }

void QuartermasterHandler::buyQuartermasterProp(const ShopGood& good)
{
    m_good = good;
    IoBuffer payload = command(BuyForGems);
    // The sid goes out before the id, the reverse of the order in which a listed good is read.
    payload.writeShort(good.propSid);
    payload.writeByte(good.propId);
    order(ServerPort::shop, payload, BuyForGems);
}

void QuartermasterHandler::buyHonourShopProp(const ShopGood& good)
{
    m_good = good;
    IoBuffer payload = command(BuyForHonour);
    for (int number : { good.propSid, good.propNum, good.propPrice })
        payload.writeShort(number);
    order(ServerPort::shop, payload, BuyForHonour);
}

void QuartermasterHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    if (!reply) {
        // A lost honour list fires an event besides the message, so whoever waits for eventHonour
        // can react to the failure.
        if (event.actionId() == ListForHonour && wasLost(event))
            fire(QuartermasterSystem::eventHonourUnanswered);
        return tellFailure(event);
    }
    auto& shops = QuartermasterSystem::instance();
    switch (event.actionId()) {
    case ListForGems:
        shops.bytesReadQuartermasterData(reply);
        return fire(QuartermasterSystem::eventQuartermaster);
    case ListForHonour:
        shops.bytesReadHonourData(reply);
        return fire(QuartermasterSystem::eventHonour);
    case BuyForGems: // the new stock comes by push
        toastText(PropHandler::boughtText(m_good.propSid, m_good.propNum));
        return fire(QuartermasterSystem::eventQuartermaster);
    case BuyForHonour:
        // The reply isn't read here, so the purchase has to be noted from m_good before
        // eventHonour goes out.
        shops.noteHonourPurchase(m_good);
        toastText(PropHandler::boughtText(m_good.propSid, m_good.propNum));
        return fire(QuartermasterSystem::eventHonour);
    }
}
