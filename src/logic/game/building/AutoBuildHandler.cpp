/*
 * Switches automatic building on or off and keeps the time of the last switching off, from which
 * getWait() counts. The player's setting changes only when the server has agreed.
 */
#include "game/building/AutoBuildHandler.h"

#include "client/ActionEvent.h"
#include "client/ClientHelpers.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "common/ServiceSid.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"

#include <algorithm>

bool AutoBuildHandler::isPaid()
{
    Service* paid = Global::player->getService(ServiceSid::harbourMaster);
    return paid && paid->getEndTime() > client::currentTimeSeconds();
}

// Switched off at 100 and asked at 103, the pause of 5 leaves 2 seconds; later it stays 0.
int AutoBuildHandler::getWait() { return std::max(client::timeIn(pause, limitTime) - client::currentTimeSeconds(), 0); }

void AutoBuildHandler::switchTo(bool isOn)
{
    // The wanted state also travels as the action's ID, from which action() learns what was
    // ordered.
    order(ServerPort::building, command(BuildingRequest::SwitchAutoBuild).byte(0).byte(isOn), isOn);
}

void AutoBuildHandler::action(client::ActionEvent& event)
{
    if (event.reply()) {
        bool isOn = event.actionId() != 0;
        Global::player->setIsAutoBuild(isOn);
        if (!isOn)
            limitTime = client::currentTimeSeconds();
        toast(isOn ? "open_auto_build" : "close_auto_build");
    } else {
        tellFailure(event);
    }
    // If the server has refused, the switches on the screens return to the player's real setting.
    fire(Player::eventServices);
}
