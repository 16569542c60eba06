/*
 * Sends two orders to the activity port and takes both replies in action. The command number
 * doubles as the action id, by which action tells a claimed award from a reported arrival.
 */
#include "game/activity/ProgreesiveHandler.h"

#include "common/ServerPort.h"
#include "game/activity/ProgreesivePromotionsManager.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/AwardObj.h"
#include "scene/AwardPane.h"

namespace {
enum Command { Award = 31, Arrived };
} // namespace

void ProgreesiveHandler::getProgreesiveActivityAward(int sid)
{
    client::IoBuffer payload = command(Award);
    payload.writeShort(sid);
    order(ServerPort::activity, payload, Award);
}

void ProgreesiveHandler::progreesiveActivityJumpFinish() { order(ServerPort::activity, command(Arrived), Arrived); }

void ProgreesiveHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    // The reply to Arrived, command 32, is accepted without being read. Just an Award's reply is
    // read for awards, which are shown before the event goes out.
    if (event.actionId() != Award)
        return;
    AwardPane::showPictures(AwardObj::bytesReadAwards(event.reply()));
    fire(ProgreesivePromotionsManager::eventAward);
}
