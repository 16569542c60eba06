/*
 * Orders the gift for a caught plane and, once the server grants it, takes one plane off the
 * player's count and shows the prizes.
 */
#include "game/lottery/PlaneHandler.h"

#include "client/ActionEvent.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/AwardObj.h"
#include "sample/role/Player.h"

#include <algorithm>

void PlaneHandler::send() { order(ServerPort::player, command(PlayerRequest::CatchPlane)); }

void PlaneHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    // The count stops at 0, even if it was already 0 when the reply came.
    Global::player->setFlyPlaneCount(std::max(Global::player->getFlyPlaneCount() - 1, 0));
    AwardPane::showPictures(AwardObj::bytesReadAwards(event.reply()));
}
