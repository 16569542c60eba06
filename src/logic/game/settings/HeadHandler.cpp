/*
 * Asks the server to change the player's head or frame, and changes the player's data only when
 * the server has agreed. Both requests go through use and come back to action, where the request's
 * number tells which of the two was meant.
 */
#include "game/settings/HeadHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/role/Player.h"

void HeadHandler::useHead(int sid) { use(PlayerRequest::UseHead, sid); }

void HeadHandler::useFrame(int sid) { use(PlayerRequest::UseFrame, sid); }

void HeadHandler::use(int number, int sid) { order(ServerPort::player, command(number).number(sid)); }

void HeadHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    // The sid is taken from the reply, so the handler needn't remember what it asked for.
    int sid = event.reply()->readInt();
    const bool isHead = event.actionId() == PlayerRequest::UseHead;
    if (isHead)
        Global::player->setCurrHeadSid(sid);
    else
        Global::player->setCurrFrameSid(sid);
    toast("use_success");
    fire(isHead ? eventHead : eventFrame);
}
