#include "game/activity/TreasurIslandHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/TreasurIslandManager.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/shop/PropHandler.h"

void TreasurIslandHandler::useGoldCraps(int points)
{
    const auto number = points ? ActivityRequest::ThrowGoldDie : ActivityRequest::ThrowDie;
    client::IoBuffer payload = command(number);
    if (points)
        payload.writeByte(points);
    order(ServerPort::activity, payload, number);
}

void TreasurIslandHandler::requestMora(int gesture)
{
    client::IoBuffer payload = command(ActivityRequest::PlayHands);
    payload.writeByte(gesture);
    order(ServerPort::activity, payload, ActivityRequest::PlayHands);
}

void TreasurIslandHandler::requestMarketItem(const MarketItem& item)
{
    client::IoBuffer payload = command(ActivityRequest::BuyOnIsland);
    for (int number : { item.getItemSid(), item.getItemNum(), item.getItemPrice() })
        payload.writeInt(number);
    order(ServerPort::activity, payload, ActivityRequest::BuyOnIsland);
}

void TreasurIslandHandler::action(client::ActionEvent& event)
{
    if (!event.reply()) {
        tellFailure(event);
        return m_refused();
    }
    auto* island = ActivityManager::find<TreasurIslandManager>();
    if (!island)
        return;
    switch (event.actionId()) {
    case ActivityRequest::ThrowDie:
    case ActivityRequest::ThrowGoldDie:
        island->bytesMoveRead(event.reply(), event.actionId() == ActivityRequest::ThrowGoldDie);
        return fire(TreasurIslandManager::eventMove);
    case ActivityRequest::PlayHands:
        island->bytesHandsRead(event.reply());
        return fire(TreasurIslandManager::eventHands);
    case ActivityRequest::BuyOnIsland:
        if (const MarketItem* item = island->noteBought(event.reply()->readInt()))
            toastText(PropHandler::boughtText(item->getItemSid(), item->getItemNum()));
        return fire(TreasurIslandManager::eventBought);
    }
}
