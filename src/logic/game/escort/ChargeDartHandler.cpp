/*
 * Sends the player's requests about convoys and turns the answers into changes of the
 * ChargeDartDataManager and events for the screens. The request methods only put a command
 * together and send it; the outcome arrives later in action(), which goes by the action id of the
 * answer. Lists are stored in the manager before their event fires, so a listener can read them
 * there, while fleets and targets travel with the event itself. A plunder's answer goes on to
 * takePlunder(), which files the report and starts the replay.
 */
#include "game/escort/ChargeDartHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/battle/FightManager.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/escort/ChargeDartDataManager.h"
#include "game/fleet/FleetChoicer.h"
#include "game/mail/EmailPort.h"
#include "sample/RecordReader.h"
#include "sample/role/Player.h"

using namespace engine;
using client::IoBuffer;

namespace {

// One unsigned byte in front of the records tells how many there are, so an answer holds at most
// 255 fleets.
Ref<Array> readFleets(IoBuffer& reply) { return arrayOf(readRecords<Fleet>(reply, reply.readUnsignedByte())); }

} // namespace

void ChargeDartHandler::askAbout(int number, int value) { access(ServerPort::escort, command(number).number(value)); }

void ChargeDartHandler::getGoodsTypeFromServer()
{
    order(ServerPort::escort, command(EscortRequest::DrawShipType).byte(ChargeDartDataManager::instance().getFlushCount()));
}

void ChargeDartHandler::plunder(int playerId, int marker, const FleetPreset& fleets)
{
    Command request = command(EscortRequest::Plunder).number(playerId).byte(marker);
    FleetChoicer::writePlaces(request, fleets);
    order(ServerPort::escort, request);
}

void ChargeDartHandler::chargeDart(const FleetPreset& fleets, bool isHigh, int type)
{
    Command request = command(EscortRequest::SendConvoy).byte(isHigh).byte(type);
    FleetChoicer::writePlaces(request, fleets);
    order(ServerPort::escort, request);
}

void ChargeDartHandler::getDartAward() { order(ServerPort::escort, command(EscortRequest::Collect)); }

void ChargeDartHandler::getGoodsListFromServer(bool forHighEscort)
{
    // The flag isn't part of the request. It waits here until the answer comes and then goes out
    // with eventGoods, so a second call on the same handler before that would change what the
    // first answer reports.
    m_isHigh = forHighEscort;
    access(ServerPort::escort, command(EscortRequest::GetShipTypes));
}

void ChargeDartHandler::getFigthReportList() { access(ServerPort::mail, command(MailRequest::GetConvoyReports)); }

void ChargeDartHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    // An answer without a reply is a failure. The events below are fired in addition to the usual
    // message, which tellFailure() gives in each of these cases.
    if (!reply) {
        if ((event.actionId() == EscortRequest::Plunder || event.actionId() == EscortRequest::GetFleets)
            && event.errorMessage() == "escort_is_gone")
            fire(eventUnderWay); // the convoy is home or plundered already, so what the game shows of it is out of date
        if (event.actionId() == EscortRequest::GetConvoys)
            fire(eventConvoysUnknown);
        return tellFailure(event);
    }
    // Without a player there is nothing that the answer could belong to, so it is dropped unread.
    if (!Global::player)
        return;
    ChargeDartDataManager& manager = ChargeDartDataManager::instance();
    switch (event.actionId()) {
    case EscortRequest::DrawShipType:
        manager.changeGoodsType(reply->readByte());
        return fire(eventGoodsType);
    case EscortRequest::GetConvoys:
        manager.bytesReadChargeDartManList(*reply);
        toast("charge_dart_man_list_flush_success");
        return fire(eventConvoys);
    case EscortRequest::GetFleets:
        // The array lives only until this call ends, so a listener that wants to keep it must hold
        // its own reference.
        return Global::globalListenerList->changeO(nullptr, eventFleets, readFleets(*reply).get());
    case EscortRequest::GetOwner:
        if (m_asker.isThere())
            Global::globalListenerList->changeO(nullptr, eventTarget, ChargeDartTargetInfo::bytesRead(*reply).get());
        return;
    case EscortRequest::Plunder:
        return takePlunder(*reply);
    case EscortRequest::SendConvoy:
        toast("chargeDart_start");
        return fire(eventUnderWay);
    case EscortRequest::Collect: // the award opens on any screen that the player looks at by now
        openScreen("ShowEscortMaterialAward", ChargeDartResult::bytesRead(*reply).get());
        return;
    case EscortRequest::GetShipTypes:
        // The list is stored even if the asker has gone; only the event depends on him.
        manager.bytesReadChargeDartGoodsList(*reply);
        if (m_asker.isThere())
            Global::globalListenerList->changeI(nullptr, eventGoods, m_isHigh);
        return;
    case MailRequest::GetConvoyReports:
        manager.bytesReadFightReportList(*reply);
        return fire(eventReports);
    }
}

void ChargeDartHandler::takePlunder(IoBuffer& reply)
{
    // The convoy screens hear of the plunder before the report is read and the replay is set up.
    fire(eventUnderWay);
    Ref<Email> report = Email::bytesReadEmail(&reply, true);
    EmailPort::addEmailAndSort(ChargeDartDataManager::instance().getFightReportArray(), report);
    // The battle data is read from the report first, because the three arrays that the replay
    // starts with are taken from it right after.
    report->resetAndReadBattlePlayData();
    FightManager::instance()->init(report->getPlayerInfoArray(), report->getFightEventArray(), report->getAwardInfoArray());
}
