/*
 * Sends the player's orders for the alliance's pool of ships and its two buildings, and asks for
 * the garrison of the island it holds. Each request starts with its action's number, which is also
 * passed along as the action id, so that action() can tell the replies apart. A successful Give
 * only brings a message, and Start and Finish bring nothing here: the pool and the orders aren't
 * changed by this code.
 */
#include "game/alliancebattle/AllianceFightHandler.h"

#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "parser/Factories.h"
#include "sample/prop/Prop.h"
#include "scene/PromptDialogLayer.h"

using namespace engine;

namespace {

// Also the first byte of each request
enum Action { Give = 1, Start = 11, Finish = 12, Garrison = 14 };

client::IoBuffer command(Action action)
{
    client::IoBuffer payload;
    payload.writeByte(action);
    return payload;
}

} // namespace

void AllianceFightHandler::donate(int sid, int count)
{
    // Kept for action(), which names the ship and the count from these and not from the reply. A
    // second donation before the first reply would overwrite them.
    m_sid = sid;
    m_count = count;
    client::IoBuffer payload = command(Give);
    payload.writeShort(sid);
    payload.writeShort(count);
    order(serverPort, payload, Give);
}

void AllianceFightHandler::produce(AllianceFight::Building building, int sid, int count)
{
    client::IoBuffer payload = command(Start);
    payload.writeByte(building);
    payload.writeShort(sid);
    payload.writeShort(count);
    order(serverPort, payload, Start);
}

void AllianceFightHandler::produceGemConsumer(AllianceFight::Building building, const Ref<Product>& product)
{
    const AllianceFight* fight = AllianceFight::own();
    const Product* running = fight ? fight->getOrder(building) : nullptr;
    // The order may have ended or given way to another since the caller got hold of product, so it
    // is compared with the one running now.
    if (!running || !running->isStill(*product))
        return PromptManager::instance()->addMsgInstance(Global::translate("production_finish"));
    client::IoBuffer payload = command(Finish);
    // Refit goes out as 0 and Advance as 1, while produce() sends 1 and 2.
    payload.writeByte(building - AllianceFight::Refit); // here they count from 0
    order(serverPort, payload, Finish);
}

void AllianceFightHandler::askForGarrison()
{
    const AllianceFight* fight = AllianceFight::own();
    const IslandItem* island = fight ? fight->IsAttacked() : nullptr;
    if (!island)
        return;
    client::IoBuffer payload = command(Garrison);
    payload.writeShort(island->sid);
    access(serverPort, &payload, Garrison);
}

void AllianceFightHandler::action(client::ActionEvent& event)
{
    client::IoBuffer* reply = event.reply();
    if (!reply)
        return PromptDialogLayer::tell(Global::translate(event.errorMessage()));
    if (event.actionId() == Give) {
        const auto* ship = PropFactory::instance()->getSample<Prop>(m_sid);
        std::string name = ship ? Global::translate(ship->getName()) : "";
        PromptManager::instance()->addMsgInstance(Global::translate("successDonateShip", m_count, name));
    }
    // Looked up anew, as the player may have left his alliance before the reply came.
    if (AllianceFight* fight = AllianceFight::own(); fight && event.actionId() == Garrison)
        fight->readGarrison(reply);
}
