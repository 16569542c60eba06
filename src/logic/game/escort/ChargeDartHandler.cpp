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
#include "sample/role/Player.h"

using namespace engine;
using client::IoBuffer;

namespace {

Ref<Array> readFleets(IoBuffer& reply)
{
    constexpr int fleetSize = 5;
    auto fleets = make<Array>();
    for (int i = reply.limitCount(reply.readUnsignedByte(), fleetSize); i > 0; --i) {
        auto fleet = make<Fleet>();
        fleet->bytesRead(&reply);
        fleets->add(fleet);
    }
    return fleets;
}

} // namespace

void ChargeDartHandler::askAbout(int number, int value)
{
    IoBuffer payload = command(number);
    payload.writeInt(value);
    access(ServerPort::escort, payload, number);
}

void ChargeDartHandler::getGoodsTypeFromServer()
{
    IoBuffer payload = command(EscortRequest::DrawShipType);
    payload.writeByte(ChargeDartDataManager::instance().getFlushCount());
    order(ServerPort::escort, payload, EscortRequest::DrawShipType);
}

void ChargeDartHandler::plunder(int playerId, int marker, const FleetPreset& fleets)
{
    IoBuffer payload = command(EscortRequest::Plunder);
    payload.writeInt(playerId);
    payload.writeByte(marker);
    FleetChoicer::writePlaces(payload, fleets);
    order(ServerPort::escort, payload, EscortRequest::Plunder);
}

void ChargeDartHandler::chargeDart(const FleetPreset& fleets, bool isHigh, int type)
{
    IoBuffer payload = command(EscortRequest::SendConvoy);
    payload.writeBoolean(isHigh);
    payload.writeByte(type);
    FleetChoicer::writePlaces(payload, fleets);
    order(ServerPort::escort, payload, EscortRequest::SendConvoy);
}

void ChargeDartHandler::getDartAward() { order(ServerPort::escort, command(EscortRequest::Collect), EscortRequest::Collect); }

void ChargeDartHandler::getGoodsListFromServer(bool forHighEscort)
{
    m_isHigh = forHighEscort;
    access(ServerPort::escort, command(EscortRequest::GetShipTypes), EscortRequest::GetShipTypes);
}

void ChargeDartHandler::getFigthReportList()
{
    access(ServerPort::mail, command(MailRequest::GetConvoyReports), MailRequest::GetConvoyReports);
}

void ChargeDartHandler::action(client::ActionEvent& event)
{
    IoBuffer* reply = event.reply();
    if (!reply) {
        if ((event.actionId() == EscortRequest::Plunder || event.actionId() == EscortRequest::GetFleets)
            && event.errorMessage() == "escort_is_gone")
            fire(eventUnderWay); // the convoy is home or plundered already, so what the game shows of it is out of date
        if (event.actionId() == EscortRequest::GetConvoys)
            fire(eventConvoysUnknown);
        return tellFailure(event);
    }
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
    fire(eventUnderWay);
    Ref<Email> report = Email::bytesReadEmail(&reply, true);
    EmailPort::addEmailAndSort(ChargeDartDataManager::instance().getFightReportArray(), report);
    report->resetAndReadBattlePlayData();
    FightManager::instance()->init(report->getPlayerInfoArray(), report->getFightEventArray(), report->getAwardInfoArray());
}
