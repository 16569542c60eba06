/*
 * Handles the convoy messages that the server sends unasked, telling them apart by their first
 * byte. State and convoy lists go into the ChargeDartDataManager before the event fires; a notice
 * goes straight to the listeners. A pushed list fires the same event as a requested one, so
 * screens treat both alike.
 */
#include "game/escort/ChargeDartPort.h"

#include "client/IoBuffer.h"
#include "common/Pushes.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/escort/ChargeDartDataManager.h"
#include "game/escort/ChargeDartHandler.h"

void ChargeDartPort::transmit(client::Connect&, client::IoBuffer& buffer)
{
    if (!Global::player)
        return;
    switch (buffer.readUnsignedByte()) {
    case EscortPush::State:
        ChargeDartDataManager::instance().bytesReadInfo(buffer);
        return fire(eventState);
    case EscortPush::Convoys:
        ChargeDartDataManager::instance().bytesReadChargeDartManList(buffer);
        return fire(ChargeDartHandler::eventConvoys);
    case EscortPush::Notice:
        return Global::globalListenerList->changeO(nullptr, eventNotice, engine::make<engine::String>(buffer.readUtf()).get());
    }
}
