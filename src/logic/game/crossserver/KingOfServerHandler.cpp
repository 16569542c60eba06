/*
 * Sends two orders in the fight against the king, ending the wait and opening a chest, and applies
 * their answers to the player's KingOfServerDataStruct. The answer to a fight goes through the
 * static takeFight instead, which unpacks it and starts the FightManager.
 */
#include "game/crossserver/KingOfServerHandler.h"

#include "client/ClientHelpers.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/battle/FightManager.h"
#include "game/campaign/CampaignHandler.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/role/KingOfServerDataStruct.h"
#include "sample/role/Player.h"

using namespace engine;
using client::IoBuffer;

void KingOfServerHandler::sureAccelerated() { order(ServerPort::arena, command(ArenaRequest::SkipKingsWait)); }

void KingOfServerHandler::getChestAward(int chest) { order(ServerPort::arena, command(ArenaRequest::OpenKingsChest).byte(chest)); }

void KingOfServerHandler::takeFight(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    if (!reply)
        return tellFailure(event);
    auto info = make<Dictionary>();
    // The two bytes stand before the battle data and must be read in this order. The first is
    // signed, the second is not.
    info->set("airSupport_value", make<Integer>(reply->readByte()));
    info->set("hurt_value", make<Integer>(reply->readUnsignedByte()));
    // This value comes from the player's own data, not from the reply.
    info->set("pointsBefore", make<Integer>(Global::player->getKingOfServerData()->getAwardProcess()));
    FightManager::Events events;
    FightManager::bytesReadTotalCommonBattleData(reply, *info, events);
    FightManager::instance()->init(info, events);
}

void KingOfServerHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    if (!reply)
        return tellFailure(event);
    if (!Global::player)
        return;
    KingOfServerDataStruct& king = *Global::player->getKingOfServerData();
    // This class sends just two orders, so another id than this one means a chest. A third order
    // would need its own branch.
    if (event.actionId() == ArenaRequest::SkipKingsWait)
        king.setNextChallengeTime(client::currentRectifiedTimeSeconds());
    else {
        // The reply holds the new state of the chests, which replaces the old one.
        king.setAwardState(reply->readUnsignedByte());
        toast("get_kingOfServer_chest_success");
    }
    // Both events follow either answer, once the data has changed.
    fire(KingOfServerDataStruct::eventOwn, this);
    fire(CampaignHandler::eventModes, this);
}
