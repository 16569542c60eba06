/*
 * Sends the chosen fleets to the server as a numbered preset, and hands number and fleets to the
 * callback once the server agrees; a failure is only told to the player.
 */
#include "game/fleet/FleetPresetHandler.h"

#include "client/ActionEvent.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Tell.h"

using namespace engine;

void FleetPresetHandler::store(int number, const FleetChoicer& choicer)
{
    constexpr int actionStore = 1000;
    m_number = number;
    // Copies, so that later changes in the choicer don't alter what the callback gets.
    for (const Ref<ChoiceFleet>& fleet : choicer.getAllChoiceFleet())
        m_preset[fleet->tag] = make<ChoiceFleet>(*fleet);
    Command request = command(FleetRequest::StorePreset).byte(number);
    choicer.writePlaces(request);
    order(ServerPort::fleet, request, actionStore);
}

void FleetPresetHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    queueToast("challenge_setting_success");
    m_stored(m_number, m_preset);
}
