#include "game/alliancebattle/AllianceFightHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/alliancebattle/IslandBattle.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/fleet/FleetChoicer.h"
#include "sample/Factories.h"
#include "sample/prop/Prop.h"

using namespace engine;

void AllianceFightHandler::donate(int sid, int count)
{
    m_sid = sid;
    m_count = count;
    client::IoBuffer payload = command(AllianceBattleRequest::GiveShips);
    payload.writeShort(sid);
    payload.writeShort(count);
    order(ServerPort::allianceBattle, payload, AllianceBattleRequest::GiveShips);
}

void AllianceFightHandler::produce(AllianceFight::Building building, int sid, int count)
{
    client::IoBuffer payload = command(AllianceBattleRequest::StartYard);
    payload.writeByte(building);
    payload.writeShort(sid);
    payload.writeShort(count);
    order(ServerPort::allianceBattle, payload, AllianceBattleRequest::StartYard);
}

void AllianceFightHandler::produceGemConsumer(AllianceFight::Building building, const Ref<Product>& product)
{
    const AllianceFight* fight = AllianceFight::own();
    const Product* running = fight ? fight->getOrder(building) : nullptr;
    if (!running || !running->isStill(*product))
        return toast("production_finish");
    client::IoBuffer payload = command(AllianceBattleRequest::HurryYard);
    payload.writeByte(building - AllianceFight::Refit); // this request counts the buildings from 0
    order(ServerPort::allianceBattle, payload, AllianceBattleRequest::HurryYard);
}

void AllianceFightHandler::askForGarrison(bool isQuiet)
{
    const AllianceFight* fight = AllianceFight::own();
    const IslandItem* island = fight ? fight->IsAttacked() : nullptr;
    if (!island)
        return;
    m_isQuiet = isQuiet;
    client::IoBuffer payload = command(AllianceBattleRequest::GetGarrison);
    payload.writeShort(island->sid);
    if (isQuiet)
        askQuietly(ServerPort::allianceBattle, payload, AllianceBattleRequest::GetGarrison);
    else
        access(ServerPort::allianceBattle, payload, AllianceBattleRequest::GetGarrison);
}

void AllianceFightHandler::attack(int island, const FleetChoicer& ships)
{
    client::IoBuffer payload = command(AllianceBattleRequest::Attack);
    payload.writeShort(island);
    ships.writePlaces(payload);
    order(ServerPort::allianceBattle, payload, AllianceBattleRequest::Attack);
}

void AllianceFightHandler::fillUp()
{
    order(ServerPort::allianceBattle, command(AllianceBattleRequest::FillUp), AllianceBattleRequest::FillUp);
}

void AllianceFightHandler::setAutoFull(bool isAutoFull)
{
    client::IoBuffer payload = command(AllianceBattleRequest::SetRefill);
    payload.writeBoolean(isAutoFull);
    order(ServerPort::allianceBattle, payload, AllianceBattleRequest::SetRefill);
}

void AllianceFightHandler::withdraw(int island)
{
    client::IoBuffer payload = command(AllianceBattleRequest::Withdraw);
    payload.writeShort(island);
    order(ServerPort::allianceBattle, payload, AllianceBattleRequest::Withdraw);
}

void AllianceFightHandler::action(client::ActionEvent& event)
{
    if (event.reply())
        read(event.actionId(), *event.reply());
    else if (!m_isQuiet)
        tellFailure(event);
    if (m_answered)
        m_answered(event.reply() != nullptr);
}

void AllianceFightHandler::read(int action, client::IoBuffer& reply) const
{
    switch (action) {
    case AllianceBattleRequest::GiveShips: {
        const auto* ship = PropFactory::instance()->getSample<Prop>(m_sid);
        return toast("successDonateShip", m_count, ship ? Global::translate(ship->getName()) : "");
    }
    case AllianceBattleRequest::Attack:
        if (!reply.readBoolean())
            return toast("stronghold_taken");
        return replayIslandBattle(reply);
    case AllianceBattleRequest::Withdraw:
        return toast("Out of success");
    case AllianceBattleRequest::GetGarrison:
    case AllianceBattleRequest::SetRefill:
    case AllianceBattleRequest::FillUp:
        if (AllianceFight* fight = AllianceFight::own())
            fight->readGarrison(&reply);
    }
}
