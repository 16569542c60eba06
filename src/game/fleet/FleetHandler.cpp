/*
 * Sends orders about the player's own ships and applies the answers to his Island. Each order
 * writes a command number and its details into a payload and goes out under an action id, by which
 * action() later picks the reader of the reply. The screens then learn of the change through the
 * listener list.
 */
#include "game/fleet/FleetHandler.h"

#include "client/ActionEvent.h"
#include "client/IoBuffer.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"
#include "scene/PromptDialogLayer.h"

using namespace engine;
using client::IoBuffer;

namespace {

constexpr int fleetPort = 1006;
constexpr int buildingPort = 1000;
// These ids tell the answers apart and differ from the command byte in the payload: a defence is
// command 1 but comes back as 8000.
enum Action { Repair = 7000, Hurry = 7002, Defence = 8000, Recall = 9 };

IoBuffer command(int number)
{
    IoBuffer payload;
    payload.writeByte(number);
    return payload;
}

void toast(const char* key) { PromptManager::instance()->addMsgInstance(Global::translate(key)); }

} // namespace

void FleetHandler::saveDefence(const FleetChoicer& choicer)
{
    for (const Ref<ChoiceFleet>& fleet : choicer.getAllChoiceFleet())
        m_defence.push_back(make<Fleet>(fleet->sid, fleet->num, FleetChoicer::tag2index(fleet->tag)));
    IoBuffer payload = command(1);
    choicer.writeFleets(payload);
    order(fleetPort, payload, Defence);
}

void FleetHandler::repair(const std::vector<Ref<Troop>>& ships, bool withGems)
{
    IoBuffer payload = command(6);
    payload.writeByte(withGems ? 2 : 1);
    payload.writeShort(static_cast<int>(ships.size()));
    for (const Ref<Troop>& ship : ships) {
        payload.writeShort(ship->getSid());
        payload.writeInt(ship->getNum());
        payload.writeByte(ship->getType());
    }
    order(fleetPort, payload, Repair);
}

void FleetHandler::recall(int eventId)
{
    IoBuffer payload = command(9);
    payload.writeInt(eventId);
    order(fleetPort, payload, Recall);
}

void FleetHandler::hurry(int eventId)
{
    constexpr int ofFleet = 3;
    IoBuffer payload = command(13);
    payload.writeByte(0);
    payload.writeByte(ofFleet);
    payload.writeInt(eventId);
    order(buildingPort, payload, Hurry);
}

void FleetHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    // Without a reply the order has failed: the player sees why, and the island stays as it was.
    if (!reply)
        return PromptDialogLayer::tell(Global::translate(event.errorMessage()));
    // Answers to a recall or a hurry change nothing here.
    if (event.actionId() == Defence)
        takeDefence(*reply);
    else if (event.actionId() == Repair)
        takeRepair(*reply);
}

void FleetHandler::takeDefence(IoBuffer& reply)
{
    Island& island = *Global::player->getIsland();
    // The fleets sent become the island's only now that the server has answered.
    island.getDefenceFleet() = m_defence;
    island.bytesReadTroop(&reply);
    toast("challenge_setting_success");
    Global::globalListenerList->change(this, Island::eventTroops);
}

void FleetHandler::takeRepair(IoBuffer& reply)
{
    Island& island = *Global::player->getIsland();
    // Both calls read from the same reply, so the damaged ships must be taken before the troops.
    // The toast needs a count above 0, but the events fire in either case.
    if (island.updateDamagedShips(&reply) > 0)
        toast("damageFleetRepairSuccess_new");
    island.bytesReadTroop(&reply);
    Global::globalListenerList->change(nullptr, Island::eventTroops);
    Global::globalListenerList->change(nullptr, eventDamagedShips);
}
