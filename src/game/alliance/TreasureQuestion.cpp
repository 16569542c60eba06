#include "game/alliance/TreasureQuestion.h"

#include "client/Client.h"
#include "client/DataAccessHandler.h"
#include "client/IoBuffer.h"
#include "client/TcpConnectProducer.h"
#include "game/alliance/Alliance.h"
#include "game/alliance/AllianceBoxes.h"
#include "game/core/Global.h"

// Quietly: the main screen asks by itself, so the player isn't held up, and a failure says nothing.
void TreasureQuestion::ask()
{
    constexpr int alliancePort = 1016, boxes = 27, period = 0;
    if (!Alliance::own() || !Global::connect)
        return;
    client::IoBuffer payload;
    payload.writeByte(boxes);
    payload.writeByte(period);
    client::dataAccessHandler()->access(Global::connect.get(), alliancePort, &payload, this, period);
}

void TreasureQuestion::action(client::ActionEvent& event)
{
    if (event.reply() && Alliance::own())
        AllianceBoxes::instance().readPeriod(*event.reply());
}
