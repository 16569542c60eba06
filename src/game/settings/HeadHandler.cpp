/*
 * Orders a new portrait or frame from the server and, when it agrees, sets on the player the sid
 * that the reply names.
 */
#include "game/settings/HeadHandler.h"

#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/role/Player.h"

namespace {

enum Command { Frame = 70, Head = 71 };

} // namespace

void HeadHandler::useHead(int sid) { use(Head, sid); }

void HeadHandler::useFrame(int sid) { use(Frame, sid); }

void HeadHandler::use(int number, int sid)
{
    client::IoBuffer payload = command(number);
    payload.writeInt(sid);
    // The command number doubles as the action id, by which action() tells a portrait from a
    // frame.
    order(ServerPort::player, payload, number);
}

void HeadHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    int sid = event.reply()->readInt();
    const bool isHead = event.actionId() == Head;
    if (isHead)
        Global::player->setCurrHeadSid(sid);
    else
        Global::player->setCurrFrameSid(sid);
    toast("use_success");
    // Fired last, so that listeners already find the new sid on the player.
    fire(isHead ? eventHead : eventFrame);
}
