/*
 * Sends orders for the defence fleet, repairs, stealth ships and voyages, and applies the answers
 * to the player's island. Orders whose answer matters here carry an Action, by which action()
 * picks the method that reads it; a successful recall or hurry changes nothing here. The defence
 * is kept in m_defence from saveDefence() until the server accepts it, so a refused one never
 * reaches the island.
 */
#include "game/fleet/FleetHandler.h"

#include "client/ActionEvent.h"
#include "client/IoBuffer.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/island/DamagedShips.h"
#include "sample/island/Island.h"
#include "sample/prop/Ship.h"

using namespace engine;
using client::IoBuffer;

namespace {

enum Action { StealthShips = 3000, StealthRepair = 3001, Repair = 7000, Hurry = 7002, Defence = 8000 };

// Appends the list behind whatever the request already holds: the number of entries, then sid,
// number and type of each. Callers therefore write their own fields first.
Command withShips(Command request, const std::vector<Ref<Troop>>& ships)
{
    request.number16(static_cast<int>(ships.size()));
    for (const Ref<Troop>& ship : ships)
        request.number16(ship->getSid()).number(ship->getNum()).byte(ship->getType());
    return request;
}

// Only tells the player that his stealth ships are built; the ships themselves come by push.
void tellStealthShips(IoBuffer& reply)
{
    // A sid without a known ship shows no message.
    if (const auto* ship = PropFactory::instance()->getSample<Ship>(reply.readUnsignedShort()))
        toast("promptProduceFinish", Global::translate(ship->getName()));
}

} // namespace

void FleetHandler::saveDefence(const FleetChoicer& choicer)
{
    // Makes new Fleet objects, so changes that the player makes in the choicer while the answer is
    // under way don't alter what was sent.
    m_defence = FleetChoicer::fleetsOf(choicer.getFleets());
    Command request = command(FleetRequest::SaveDefence);
    choicer.writeFleets(request);
    order(ServerPort::fleet, request, Defence);
}

void FleetHandler::repair(const std::vector<Ref<Troop>>& ships, bool withGems)
{
    // The way of payment, 2 for gems and 1 otherwise, stands before the list of ships.
    order(ServerPort::fleet, withShips(command(FleetRequest::Repair).byte(withGems ? 2 : 1), ships), Repair);
}

void FleetHandler::repairStealthShips(const std::vector<Ref<Troop>>& ships)
{
    order(ServerPort::fleet, withShips(command(FleetRequest::RepairStealthShips), ships), StealthRepair);
}

void FleetHandler::buildStealthShips(int sid, int count)
{
    order(ServerPort::building, command(BuildingRequest::MakeShips).byte(Building::RefitYard).number16(sid).number16(count), StealthShips);
}

void FleetHandler::recall(int eventId) { order(ServerPort::fleet, command(FleetRequest::Recall).number(eventId)); }

void FleetHandler::hurry(int eventId)
{
    order(ServerPort::building, command(BuildingRequest::Hurry).byte(0).byte(BuildingRequest::Voyage).number(eventId), Hurry);
}

void FleetHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    // A refused order only gives a message; island, defence and damaged ships stay as they were.
    if (!reply)
        return tellFailure(event);
    Island& island = *Global::player->getIsland();
    switch (event.actionId()) {
    case StealthShips:
        return tellStealthShips(*reply);
    case StealthRepair:
        return takeRepair(*reply, island.getDamageNewShipLish());
    case Repair:
        return takeRepair(*reply, island.getDamageShipList());
    case Defence:
        return takeDefence(*reply);
    }
}

void FleetHandler::takeDefence(IoBuffer& reply)
{
    Island& island = *Global::player->getIsland();
    // Only now do the remembered fleets become the island's defence. The troops follow from the
    // reply, so both are up to date when the event fires.
    island.getDefenceFleet() = m_defence;
    island.bytesReadTroop(&reply);
    toast("challenge_setting_success");
    fire(Island::eventTroops, this);
}

void FleetHandler::takeRepair(IoBuffer& reply, std::vector<Ref<DamageShip>>& damaged)
{
    // Both calls read from the same buffer, the damaged ships first and the troops behind them, so
    // their order can't be changed. The two events wait until both lists are renewed.
    if (DamagedShips::update(damaged, &reply) > 0)
        toast("damageFleetRepairSuccess_new");
    Global::player->getIsland()->bytesReadTroop(&reply);
    fire(Island::eventTroops);
    fire(eventDamagedShips);
}
