/*
 * Orders a reward from the server and handles the answer. The public calls go through send(),
 * which remembers the sid, lets a lambda write the command's own data and sends the order;
 * action() later shows the rewards and tells m_taken. As m_sid holds only the latest sid, a
 * handler can have just one order open at a time.
 */
#include "game/activity/ActivityAwardHandler.h"

#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/AwardObj.h"
#include "scene/AwardPane.h"

using client::IoBuffer;

namespace {
enum Command { Recharge = 3, Consumption = 4, Growth = 10, Place = 16, LoginDays = 22, RechargeDays = 23 };
enum { Claim = 1, BuyBack };
} // namespace

void ActivityAwardHandler::getRechargeAward(int sid)
{
    send(Recharge, sid, [=](IoBuffer& payload) { payload.writeShort(sid); });
}

void ActivityAwardHandler::getConsumptionAward(int sid)
{
    // The width belongs to the command: this sid is an int, while the others are shorts or bytes.
    send(Consumption, sid, [=](IoBuffer& payload) { payload.writeInt(sid); });
}

void ActivityAwardHandler::getGrowthAward(int sid)
{
    send(Growth, sid, [=](IoBuffer& payload) { payload.writeShort(sid); });
}

void ActivityAwardHandler::getPlaceAward(int promotion)
{
    send(Place, promotion, [=](IoBuffer& payload) { payload.writeShort(promotion); });
}

void ActivityAwardHandler::getLoginDay(int sid)
{
    send(LoginDays, sid, [=](IoBuffer& payload) {
        payload.writeByte(Claim);
        payload.writeByte(sid);
    });
}

void ActivityAwardHandler::buyLoginDay(int sid)
{
    send(LoginDays, sid, [=](IoBuffer& payload) {
        payload.writeByte(BuyBack);
        payload.writeByte(sid);
    });
}

void ActivityAwardHandler::getRechargeDay(int sid)
{
    send(RechargeDays, sid, [=](IoBuffer& payload) {
        payload.writeByte(Claim);
        payload.writeShort(sid);
    });
}

void ActivityAwardHandler::send(int number, int sid, const std::function<void(IoBuffer&)>& write)
{
    m_sid = sid;
    IoBuffer payload = command(number);
    write(payload);
    // The number goes along because action() chooses by event.actionId() how to read the reply.
    order(ServerPort::activity, payload, number);
}

void ActivityAwardHandler::action(client::ActionEvent& event)
{
    // Without a reply, m_taken isn't called.
    if (!event.reply())
        return tellFailure(event);
    IoBuffer& reply = *event.reply();
    const int command = event.actionId();
    // The rewards must be read first, since the number for m_taken lies behind them in the same
    // buffer. For Consumption, the reply holds just a count of gems and no list.
    AwardPane::showPictures(
        command == Consumption ? AwardPane::Awards { { AwardObj::Gems, reply.readInt() } } : AwardObj::bytesReadAwards(&reply));
    // LoginDays has an int behind the rewards and RechargeDays a byte; the other commands report
    // 0.
    m_taken(m_sid, command == LoginDays ? reply.readInt() : command == RechargeDays ? reply.readUnsignedByte() : 0);
}
