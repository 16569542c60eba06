/*
 * Takes the server's pushes about convoys. State and lists go into the ChargeDartDataManager
 * before their event fires; a notice is kept nowhere here and travels with its event. Other
 * numbers do nothing.
 */
#include "game/escort/ChargeDartPort.h"

#include "client/IoBuffer.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/escort/ChargeDartDataManager.h"
#include "game/escort/ChargeDartHandler.h"

void ChargeDartPort::transmit(client::Connect&, client::IoBuffer& buffer)
{
    enum Push { State = 1, Convoys, Notice };
    if (!Global::player)
        return;
    switch (buffer.readUnsignedByte()) {
    case State:
        ChargeDartDataManager::instance().bytesReadInfo(buffer);
        return fire(eventState);
    case Convoys:
        ChargeDartDataManager::instance().bytesReadChargeDartManList(buffer);
        // This event is ChargeDartHandler's own, so whoever listens for it hears of pushed lists
        // too.
        return fire(ChargeDartHandler::eventConvoys);
    case Notice:
        return Global::globalListenerList->changeO(nullptr, eventNotice, engine::make<engine::String>(buffer.readUtf()).get());
    }
}
