#include "game/activity/TreasurIslandHandler.h"

#include "game/activity/ActivityManager.h"
#include "game/activity/TreasurIslandManager.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "game/shop/PropHandler.h"
#include "scene/PromptDialogLayer.h"

namespace {

constexpr int activityPort = 1020;
enum Command { ThrowDie = 51, ThrowGoldDie, PlayHands, Buy };

client::IoBuffer command(Command number)
{
    client::IoBuffer payload;
    payload.writeByte(number);
    return payload;
}

} // namespace

void TreasurIslandHandler::useGoldCraps(int points)
{
    const Command number = points ? ThrowGoldDie : ThrowDie;
    client::IoBuffer payload = command(number);
    if (points)
        payload.writeByte(points);
    order(activityPort, payload, number);
}

void TreasurIslandHandler::requestMora(int gesture)
{
    client::IoBuffer payload = command(PlayHands);
    payload.writeByte(gesture);
    order(activityPort, payload, PlayHands);
}

void TreasurIslandHandler::requestMarketItem(const MarketItem& item)
{
    client::IoBuffer payload = command(Buy);
    for (int number : { item.getItemSid(), item.getItemNum(), item.getItemPrice() })
        payload.writeInt(number);
    order(activityPort, payload, Buy);
}

void TreasurIslandHandler::action(client::ActionEvent& event)
{
    if (!event.reply()) {
        PromptDialogLayer::tell(Global::translate(event.errorMessage()));
        return m_refused();
    }
    auto* island = ActivityManager::find<TreasurIslandManager>();
    if (!island)
        return;
    switch (event.actionId()) {
    case ThrowDie:
    case ThrowGoldDie:
        island->bytesMoveRead(event.reply(), event.actionId() == ThrowGoldDie);
        return Global::globalListenerList->change(nullptr, TreasurIslandManager::eventMove);
    case PlayHands:
        island->bytesHandsRead(event.reply());
        return Global::globalListenerList->change(nullptr, TreasurIslandManager::eventHands);
    case Buy:
        if (const MarketItem* item = island->noteBought(event.reply()->readInt()))
            PromptManager::instance()->addMsgInstance(PropHandler::boughtText(item->getItemSid(), item->getItemNum()));
        return Global::globalListenerList->change(nullptr, TreasurIslandManager::eventBought);
    }
}
