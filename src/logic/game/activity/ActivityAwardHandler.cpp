#include "game/activity/ActivityAwardHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/AwardObj.h"

using client::IoBuffer;

void ActivityAwardHandler::getRechargeAward(int sid)
{
    send(ActivityRequest::ClaimForGemsBought, sid, [=](IoBuffer& payload) { payload.writeShort(sid); });
}

void ActivityAwardHandler::getConsumptionAward(int sid)
{
    send(ActivityRequest::ClaimForGemsSpent, sid, [=](IoBuffer& payload) { payload.writeInt(sid); });
}

void ActivityAwardHandler::getGrowthAward(int sid)
{
    send(ActivityRequest::ClaimForPort, sid, [=](IoBuffer& payload) { payload.writeShort(sid); });
}

void ActivityAwardHandler::getPlaceAward(int promotion)
{
    send(ActivityRequest::ClaimRankPrize, promotion, [=](IoBuffer& payload) { payload.writeShort(promotion); });
}

void ActivityAwardHandler::getLoginDay(int sid)
{
    send(ActivityRequest::AboutSeaDays, sid, [=](IoBuffer& payload) {
        payload.writeByte(ActivityRequest::ClaimDay);
        payload.writeByte(sid);
    });
}

void ActivityAwardHandler::buyLoginDay(int sid)
{
    send(ActivityRequest::AboutSeaDays, sid, [=](IoBuffer& payload) {
        payload.writeByte(ActivityRequest::BuyBackDay);
        payload.writeByte(sid);
    });
}

void ActivityAwardHandler::getRechargeDay(int sid)
{
    send(ActivityRequest::AboutGemDays, sid, [=](IoBuffer& payload) {
        payload.writeByte(ActivityRequest::ClaimDay);
        payload.writeShort(sid);
    });
}

void ActivityAwardHandler::send(int number, int sid, const std::function<void(IoBuffer&)>& write)
{
    m_sid = sid;
    IoBuffer payload = command(number);
    write(payload);
    order(ServerPort::activity, payload, number);
}

void ActivityAwardHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    IoBuffer& reply = *event.reply();
    const int command = event.actionId();
    AwardPane::showPictures(command == ActivityRequest::ClaimForGemsSpent ? AwardPane::Awards { { AwardObj::Gems, reply.readInt() } }
                                                                          : AwardObj::bytesReadAwards(&reply));
    m_taken(m_sid,
        command == ActivityRequest::AboutSeaDays       ? reply.readInt()
            : command == ActivityRequest::AboutGemDays ? reply.readUnsignedByte()
                                                       : 0);
}
