/*
 * Sends switches to the server and copies its answers into the options of the player's island. An
 * option's own number serves as the command, and so returns as the action's id. The horn goes to
 * another port under an id of its own, and its answer changes nothing on the island.
 */
#include "game/settings/OptionHandler.h"

#include "client/ActionEvent.h"
#include "client/IoBuffer.h"
#include "common/PlayerOption.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"

namespace {

// Must differ from the number of every option, or action would take the horn's answer for an
// option's.
constexpr int actionHorn = 99999;

} // namespace

void OptionHandler::set(int option, bool isOn) { order(ServerPort::option, command(option).byte(isOn)); }

void OptionHandler::setHorn(bool isOn) { order(ServerPort::horn, command(HornRequest::Switch).byte(isOn), actionHorn); }

void OptionHandler::action(client::ActionEvent& event)
{
    int option = event.actionId();
    if (!event.reply())
        tellFailure(event);
    else if (option != actionHorn && Global::player) {
        bool isOn = event.reply()->readBoolean();
        Island& island = *Global::player->getIsland();
        isOn ? island.openOpt(option) : island.closeOpt(option);
        Global::noticeAll(option, isOn);
        if (option == PlayerOption::Meals)
            Global::noticeEnergyReward();
    }
    // Fires after a failure too, so that a screen can go back to the options that still hold.
    fire(eventAnswered, this);
}
