/*
 * Sends the orders about titles and sorts the answers by action id. The title worn changes when
 * the server's reply names it, not when the order goes out.
 */
#include "game/social/TittleHandler.h"

#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/social/TittleSystemManager.h"

namespace {

enum Action { Use = 78, TimeOut = 80 };

} // namespace

void TittleHandler::useOneTittle(int sid)
{
    client::IoBuffer payload = command(Use);
    payload.writeShort(sid);
    order(ServerPort::player, payload, Use);
}

void TittleHandler::someTittleTimeOut() { engine::make<TittleHandler>()->askQuietly(ServerPort::player, command(TimeOut), TimeOut); }

void TittleHandler::action(client::ActionEvent& event)
{
    // This stands before the check for a missing reply, so that a failed notice shows no error
    // either.
    if (event.actionId() == TimeOut) // nobody waits for the answer
        return;
    if (!event.reply())
        return tellFailure(event);
    TittleSystemManager::instance().setUsingSid(event.reply()->readUnsignedShort());
    toast("tittle_scene_ues_success");
}
