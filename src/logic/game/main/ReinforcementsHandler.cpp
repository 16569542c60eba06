/*
 * Claims reinforcements and stores the answer in the player. A reply goes through read, which sets
 * the time of the next ones and whether any follow; only then can action tell that these were the
 * last. Both success and failure end with eventAnswered, so a listener can stop waiting there.
 */
#include "game/main/ReinforcementsHandler.h"

#include "client/ActionEvent.h"
#include "client/ClientHelpers.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "game/core/Tell.h"
#include "sample/role/Player.h"

using namespace engine;

void ReinforcementsHandler::getReward() { order(ServerPort::player, command(PlayerRequest::ClaimReinforcements), eventAnswered); }

void ReinforcementsHandler::action(client::ActionEvent& event)
{
    if (!event.reply()) {
        tellFailure(event);
        return fire(eventAnswered, this);
    }
    read(*event.reply());
    toast("success_to_receive");
    if (!Global::player->getIsReinforcements()) {
        fire(eventNoMore, this);
        PromptManager::instance()->addMsg(Global::translate("reinforcements_last"), PromptManager::timeToRead);
    }
    fire(eventAnswered, this);
}

void ReinforcementsHandler::read(client::IoBuffer& reply)
{
    int wait = reply.readInt(); // seconds until the next reinforcements; below 0: no more come
    Player& player = *Global::player;
    player.setReinforcementsTime(client::timeIn(wait));
    player.setIsReinforcements(wait >= 0);
    Global::pushReinforcements(&player);
    // The list is read only if more reinforcements follow; a wait of 0 still counts as more.
    if (wait >= 0)
        player.readReinforcementsArray(&reply);
}
