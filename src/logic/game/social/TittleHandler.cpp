/*
 * Sends title orders to the player port and passes the sid in a successful reply to
 * TittleSystemManager, which marks the worn title and fires its event.
 */
#include "game/social/TittleHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/social/TittleSystemManager.h"

void TittleHandler::useOneTittle(int sid) { order(ServerPort::player, command(PlayerRequest::WearTitle).number16(sid)); }

void TittleHandler::someTittleTimeOut()
{
    if (!Global::isConnected())
        return; // the next login tells which titles are left
    engine::make<TittleHandler>()->askQuietly(ServerPort::player, command(PlayerRequest::ReportTitleEnd));
}

void TittleHandler::action(client::ActionEvent& event)
{
    // This test precedes the one for a missing reply, so that a failed report shows no message
    // either.
    if (event.actionId() == PlayerRequest::ReportTitleEnd) // nobody waits for the answer
        return;
    if (!event.reply())
        return tellFailure(event);
    TittleSystemManager::instance().setUsingSid(event.reply()->readUnsignedShort());
    toast("tittle_scene_ues_success");
}
