/*
 * Sends the player's throws, hand games and purchases on the island. One action function takes all
 * replies, tells them apart by the action id, lets TreasurIslandManager read them and then fires
 * the matching event.
 */
#include "game/activity/TreasurIslandHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/TreasurIslandManager.h"
#include "game/core/Command.h"
#include "game/core/Tell.h"
#include "game/shop/PropHandler.h"

void TreasurIslandHandler::useGoldCraps(int points)
{
    if (points)
        order(ServerPort::activity, command(ActivityRequest::ThrowGoldDie).byte(points));
    else
        order(ServerPort::activity, command(ActivityRequest::ThrowDie));
}

void TreasurIslandHandler::requestMora(int gesture) { order(ServerPort::activity, command(ActivityRequest::PlayHands).byte(gesture)); }

void TreasurIslandHandler::requestMarketItem(const MarketItem& item)
{
    order(ServerPort::activity,
        command(ActivityRequest::BuyOnIsland).number(item.getItemSid()).number(item.getItemNum()).number(item.getItemPrice()));
}

void TreasurIslandHandler::action(client::ActionEvent& event)
{
    if (!event.reply()) {
        tellFailure(event);
        // Only a failure runs the callback; successes are told by events.
        return m_refused();
    }
    auto* island = ActivityManager::find<TreasurIslandManager>();
    if (!island)
        return;
    switch (event.actionId()) {
    case ActivityRequest::ThrowDie:
    case ActivityRequest::ThrowGoldDie:
        // The action id tells which die was thrown, and so from which stock the manager takes it.
        // Reading comes before firing, so that listeners find the new move.
        island->bytesMoveRead(event.reply(), event.actionId() == ActivityRequest::ThrowGoldDie);
        return fire(TreasurIslandManager::eventMove);
    case ActivityRequest::PlayHands:
        island->bytesHandsRead(event.reply());
        return fire(TreasurIslandManager::eventHands);
    case ActivityRequest::BuyOnIsland:
        // Null if the market's current offers don't include the sid; then no text appears, but the
        // event is still fired.
        if (const MarketItem* item = island->noteBought(event.reply()->readInt()))
            toastText(PropHandler::boughtText(item->getItemSid(), item->getItemNum()));
        return fire(TreasurIslandManager::eventBought);
    }
}
