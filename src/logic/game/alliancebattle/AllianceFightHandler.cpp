/*
 * Turns a member's actions in the island battle into requests to the server, and deals with the
 * answers. The public functions build a command and send it; action then gets the event, hands a
 * reply to read or reports the failure, and calls the function from setAnswered last. m_sid,
 * m_count and m_isQuiet carry details from the request to its answer, so a second request on the
 * same handler would overwrite what the first one still needs.
 */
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
    order(ServerPort::allianceBattle, command(AllianceBattleRequest::GiveShips).number16(sid).number16(count));
}

void AllianceFightHandler::produce(AllianceFight::Building building, int sid, int count)
{
    order(ServerPort::allianceBattle, command(AllianceBattleRequest::StartYard).byte(building).number16(sid).number16(count));
}

void AllianceFightHandler::produceGemConsumer(AllianceFight::Building building, const Ref<Product>& product)
{
    const AllianceFight* fight = AllianceFight::own();
    const Product* running = fight ? fight->getOrder(building) : nullptr;
    // The order may have ended or given way to another since the player chose to hurry it. Nothing
    // is sent then, so that his gems don't go to a different order.
    if (!running || !running->isStill(*product))
        return toast("production_finish");
    const int place = building - AllianceFight::Refit; // this request counts the buildings from 0
    order(ServerPort::allianceBattle, command(AllianceBattleRequest::HurryYard).byte(place));
}

void AllianceFightHandler::askForGarrison(bool isQuiet)
{
    const AllianceFight* fight = AllianceFight::own();
    const IslandItem* island = fight ? fight->IsAttacked() : nullptr;
    // Without an alliance or an island no request is sent, so the function from setAnswered isn't
    // called either.
    if (!island)
        return;
    m_isQuiet = isQuiet;
    const Command request = command(AllianceBattleRequest::GetGarrison).number16(island->sid);
    if (isQuiet)
        askQuietly(ServerPort::allianceBattle, request);
    else
        access(ServerPort::allianceBattle, request);
}

void AllianceFightHandler::attack(int island, const FleetChoicer& ships)
{
    Command request = command(AllianceBattleRequest::Attack).number16(island);
    ships.writePlaces(request);
    order(ServerPort::allianceBattle, request);
}

void AllianceFightHandler::fillUp() { order(ServerPort::allianceBattle, command(AllianceBattleRequest::FillUp)); }

void AllianceFightHandler::setAutoFull(bool isAutoFull)
{
    order(ServerPort::allianceBattle, command(AllianceBattleRequest::SetRefill).byte(isAutoFull));
}

void AllianceFightHandler::withdraw(int island)
{
    order(ServerPort::allianceBattle, command(AllianceBattleRequest::Withdraw).number16(island));
}

void AllianceFightHandler::action(client::ActionEvent& event)
{
    // An event without a reply counts as a failure. A quiet request shows no message for it, but
    // the function from setAnswered still hears false.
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
        // The text is made from what donate has stored, as nothing is read from the reply here. If
        // the kind of ship is unknown, its name stays empty.
        const auto* ship = PropFactory::instance()->getSample<Prop>(m_sid);
        return toast("successDonateShip", m_count, ship ? Global::translate(ship->getName()) : "");
    }
    case AllianceBattleRequest::Attack:
        // The battle follows in the reply only if this flag is set, so nothing more is read after
        // false.
        if (!reply.readBoolean())
            return toast("stronghold_taken");
        return replayIslandBattle(reply);
    case AllianceBattleRequest::Withdraw:
        return toast("Out of success");
    // These three requests share one form of answer, the complete garrison. The alliance is looked
    // up anew, since the player may have left it while the request was under way.
    case AllianceBattleRequest::GetGarrison:
    case AllianceBattleRequest::SetRefill:
    case AllianceBattleRequest::FillUp:
        if (AllianceFight* fight = AllianceFight::own())
            fight->readGarrison(&reply);
    }
}
