/*
 * Sends fleets out to attack or to guard, and brings the player up to date from the reply. Both
 * orders share one action, so one reader handles both replies: troops first, then the medals used,
 * then the energy left.
 */
#include "game/map/AttackHandle.h"

#include "client/ActionEvent.h"
#include "client/IoBuffer.h"
#include "common/ItemSid.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/fleet/FleetChoicer.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"

#include <algorithm>

namespace {

constexpr int actionAttack = 8001;

// The cell must precede the fleets; attack appends its two extra bytes after them.
Command dispatch(int number, int cell, const FleetChoicer& fleets)
{
    Command request = command(number).number(cell);
    fleets.writeFleets(request);
    return request;
}

} // namespace

void AttackHandle::attack(int cell, const FleetChoicer& fleets, Arrival arrival, int returnPercent)
{
    order(ServerPort::fleet, dispatch(FleetRequest::Attack, cell, fleets).byte(arrival).byte(returnPercent), actionAttack);
}

void AttackHandle::cover(int cell, const FleetChoicer& fleets)
{
    order(ServerPort::fleet, dispatch(FleetRequest::Protect, cell, fleets), actionAttack);
}

void AttackHandle::action(client::ActionEvent& event)
{
    client::IoBuffer* reply = event.reply();
    if (!reply)
        return tellFailure(event);
    Player& player = *Global::player;
    // This number isn't used, but it must be read to reach the troops.
    reply->readInt();
    player.getIsland()->bytesReadTroop(reply);
    fire(Island::eventTroops);
    if (int leaders = reply->readByte(); leaders > 0)
        player.removeProp(ItemSid::leadersMedal, leaders);
    // The reply holds the energy left, not the cost: 30 before and 25 in the reply take off 5.
    if (int spent = player.getEnergy() - std::max(reply->readInt(), 0); spent > 0)
        player.decrEnergy(spent);
    Global::globalListenerList->changeI(this, eventSetSail, 0);
}
