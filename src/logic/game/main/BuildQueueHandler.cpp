/*
 * Orders another building queue and writes the number from the reply to the player's island.
 */
#include "game/main/BuildQueueHandler.h"

#include "client/ActionEvent.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"

using namespace engine;

void BuildQueueHandler::buy() { order(ServerPort::player, command(PlayerRequest::BuyBuildQueue), eventBought); }

void BuildQueueHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    // The reply's number replaces the old one and isn't added to it, and listeners of eventBought
    // already find it set.
    Global::player->getIsland()->setBuildingProcessNum(event.reply()->readUnsignedByte());
    fire(eventBought, this);
}
