/*
 * Orders the gift with command 83 and, once a reply comes, takes one plane off the player's count
 * and shows the awards.
 */
#include "game/lottery/PlaneHandler.h"

#include "client/ActionEvent.h"
#include "game/core/Global.h"
#include "game/core/ServerPort.h"
#include "game/core/Tell.h"
#include "sample/AwardObj.h"
#include "sample/role/Player.h"
#include "scene/AwardPane.h"

#include <algorithm>

void PlaneHandler::send()
{
    constexpr int command = 83;
    client::IoBuffer payload;
    payload.writeByte(command);
    order(ServerPort::player, payload, command);
}

void PlaneHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    // Stops at 0, so that a late answer can't make the count negative.
    Global::player->setFlyPlaneCount(std::max(Global::player->getFlyPlaneCount() - 1, 0));
    AwardPane::showPictures(AwardObj::bytesReadAwards(event.reply()));
}
