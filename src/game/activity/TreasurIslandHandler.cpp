/*
 * Sends the player's moves on an island to the server and passes the replies on. Each order
 * carries its command as the action id, and action uses it to choose how the island's manager
 * reads the reply and which event follows. The manager has to take in the reply before the event
 * is fired, so that listeners find the new state.
 */
#include "game/activity/TreasurIslandHandler.h"

#include "common/ServerPort.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/TreasurIslandManager.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/shop/PropHandler.h"

namespace {

enum Command { ThrowDie = 51, ThrowGoldDie, PlayHands, Buy };

} // namespace

void TreasurIslandHandler::useGoldCraps(int points)
{
    // The points decide the command and the length of the payload: 4 sends command 52 and a byte
    // 4, while 0 sends command 51 alone.
    const Command number = points ? ThrowGoldDie : ThrowDie;
    client::IoBuffer payload = command(number);
    if (points)
        payload.writeByte(points);
    order(ServerPort::activity, payload, number);
}

void TreasurIslandHandler::requestMora(int gesture)
{
    client::IoBuffer payload = command(PlayHands);
    payload.writeByte(gesture);
    order(ServerPort::activity, payload, PlayHands);
}

void TreasurIslandHandler::requestMarketItem(const MarketItem& item)
{
    client::IoBuffer payload = command(Buy);
    // Sid, number and price go out as three ints in this order.
    for (int number : { item.getItemSid(), item.getItemNum(), item.getItemPrice() })
        payload.writeInt(number);
    order(ServerPort::activity, payload, Buy);
}

void TreasurIslandHandler::action(client::ActionEvent& event)
{
    if (!event.reply()) {
        tellFailure(event);
        return m_refused();
    }
    // The manager is looked up when the reply comes, not when the order is sent. If there is none,
    // the reply stays unread and no event is fired.
    auto* island = ActivityManager::find<TreasurIslandManager>();
    if (!island)
        return;
    switch (event.actionId()) {
    case ThrowDie:
    case ThrowGoldDie:
        island->bytesMoveRead(event.reply(), event.actionId() == ThrowGoldDie);
        return fire(TreasurIslandManager::eventMove);
    case PlayHands:
        island->bytesHandsRead(event.reply());
        return fire(TreasurIslandManager::eventHands);
    case Buy:
        // noteBought can return null. Then no text appears, but the event is still fired.
        if (const MarketItem* item = island->noteBought(event.reply()->readInt()))
            toastText(PropHandler::boughtText(item->getItemSid(), item->getItemNum()));
        return fire(TreasurIslandManager::eventBought);
    }
}
