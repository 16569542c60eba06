/*
 * Claims a reward of the first purchase by its slot and stores the new state that the answer
 * brings. The player is updated before the listeners hear of it. They get the rewards as an
 * AwardList.
 */
#include "game/shop/FirstRechargeHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/AwardObj.h"
#include "sample/role/Player.h"

using namespace engine;

void FirstRechargeHandler::getTheRewards(int slot) { order(ServerPort::player, command(PlayerRequest::ClaimFirstPurchase).byte(slot), 0); }

void FirstRechargeHandler::action(client::ActionEvent& event)
{
    client::IoBuffer* reply = event.reply();
    if (!reply)
        return tellFailure(event);
    Global::player->setIsFirstRecharge(reply->readBoolean());
    Global::player->setFirstChargeCount(reply->readByte());
    auto rewards = make<AwardList>(AwardObj::bytesReadAwards(reply));
    Global::globalListenerList->changeO(this, eventChanged, rewards.get());
    // The mark's event is left out while the flag is still set.
    if (!Global::player->getIsFirstRecharge())
        fire(eventMark);
}
