/*
 * Sends orders about a guest fleet and, once the server agrees, updates which fleet covers the
 * player's home. The event id is remembered from send() until the answer, so one handler should
 * carry one order at a time.
 */
#include "game/fleet/CoverHandle.h"

#include "client/ActionEvent.h"
#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/role/Player.h"

void CoverHandle::send(int number, int eventId, Action action)
{
    m_eventId = eventId;
    order(ServerPort::fleet, command(number).number(eventId), action);
}

void CoverHandle::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    Player& player = *Global::player;
    // Sending a fleet back clears the cover only if that very fleet was covering: with 7 as cover,
    // sending back 9 leaves 7 in place.
    if (event.actionId() == Cover)
        player.setCoverFleet(m_eventId);
    else if (event.actionId() == Cancel || player.getCoverFleet() == m_eventId)
        player.setCoverFleet(0);
    if (event.actionId() == Back)
        Global::globalListenerList->changeI(this, eventSentBack, m_eventId);
    else
        fire(eventCoverChanged, this);
}
