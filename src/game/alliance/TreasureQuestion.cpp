#include "game/alliance/TreasureQuestion.h"

#include "client/Client.h"
#include "client/DataAccessHandler.h"
#include "client/TcpConnectProducer.h"
#include "game/alliance/Alliance.h"
#include "game/alliance/AllianceBoxes.h"
#include "game/core/Global.h"

client::IoBuffer TreasureQuestion::request()
{
    constexpr int boxes = 27;
    client::IoBuffer payload;
    payload.writeByte(boxes);
    payload.writeByte(period);
    return payload;
}

// Quietly: the main screen asks by itself, so the player isn't held up, and a failure says nothing.
void TreasureQuestion::ask()
{
    if (!Alliance::own() || !Global::connect)
        return;
    client::IoBuffer payload = request();
    client::dataAccessHandler()->access(Global::connect.get(), serverPort, &payload, this, period);
}

void TreasureQuestion::action(client::ActionEvent& event)
{
    if (event.reply() && Alliance::own())
        AllianceBoxes::instance().readPeriod(*event.reply());
}
