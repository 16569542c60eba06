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

enum Action { StealthShips = 3000, StealthRepair = 3001, Repair = 7000, Hurry = 7002, Defence = 8000, Recall = FleetRequest::Recall };

void writeRepair(IoBuffer& payload, const std::vector<Ref<Troop>>& ships)
{
    payload.writeShort(static_cast<int>(ships.size()));
    for (const Ref<Troop>& ship : ships) {
        payload.writeShort(ship->getSid());
        payload.writeInt(ship->getNum());
        payload.writeByte(ship->getType());
    }
}

// Only tells the player that his stealth ships are built; the ships themselves come by push.
void tellStealthShips(IoBuffer& reply)
{
    if (const auto* ship = PropFactory::instance()->getSample<Ship>(reply.readUnsignedShort()))
        toast("promptProduceFinish", Global::translate(ship->getName()));
}

} // namespace

void FleetHandler::saveDefence(const FleetChoicer& choicer)
{
    m_defence = FleetChoicer::fleetsOf(choicer.getFleets());
    IoBuffer payload = command(FleetRequest::SaveDefence);
    choicer.writeFleets(payload);
    order(ServerPort::fleet, payload, Defence);
}

void FleetHandler::repair(const std::vector<Ref<Troop>>& ships, bool withGems)
{
    IoBuffer payload = command(FleetRequest::Repair);
    payload.writeByte(withGems ? 2 : 1);
    writeRepair(payload, ships);
    order(ServerPort::fleet, payload, Repair);
}

void FleetHandler::repairStealthShips(const std::vector<Ref<Troop>>& ships)
{
    IoBuffer payload = command(FleetRequest::RepairStealthShips);
    writeRepair(payload, ships);
    order(ServerPort::fleet, payload, StealthRepair);
}

void FleetHandler::buildStealthShips(int sid, int count)
{
    IoBuffer payload = command(BuildingRequest::MakeShips);
    payload.writeByte(Building::RefitYard);
    payload.writeShort(sid);
    payload.writeShort(count);
    order(ServerPort::building, payload, StealthShips);
}

void FleetHandler::recall(int eventId)
{
    IoBuffer payload = command(FleetRequest::Recall);
    payload.writeInt(eventId);
    order(ServerPort::fleet, payload, Recall);
}

void FleetHandler::hurry(int eventId)
{
    IoBuffer payload = command(BuildingRequest::Hurry);
    payload.writeByte(0);
    payload.writeByte(BuildingRequest::Voyage);
    payload.writeInt(eventId);
    order(ServerPort::building, payload, Hurry);
}

void FleetHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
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
    island.getDefenceFleet() = m_defence;
    island.bytesReadTroop(&reply);
    toast("challenge_setting_success");
    fire(Island::eventTroops, this);
}

void FleetHandler::takeRepair(IoBuffer& reply, std::vector<Ref<DamageShip>>& damaged)
{
    if (DamagedShips::update(damaged, &reply) > 0)
        toast("damageFleetRepairSuccess_new");
    Global::player->getIsland()->bytesReadTroop(&reply);
    fire(Island::eventTroops);
    fire(eventDamagedShips);
}
