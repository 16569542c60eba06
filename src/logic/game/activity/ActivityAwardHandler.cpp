/*
 * Claims rewards in two steps: a public method builds its order and send() notes the sid, then
 * action() reads the reply, shows the rewards and hands that sid to the callback. Between the two,
 * m_sid holds the sid of the latest order only.
 */
#include "game/activity/ActivityAwardHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/AwardObj.h"

using client::IoBuffer;

void ActivityAwardHandler::getRechargeAward(int sid) { send(sid, command(ActivityRequest::ClaimForGemsBought).number16(sid)); }
// The sid is written with number() here but with number16() or byte() elsewhere; the width belongs
// to each request's format, so these calls can't be unified.
void ActivityAwardHandler::getConsumptionAward(int sid) { send(sid, command(ActivityRequest::ClaimForGemsSpent).number(sid)); }
void ActivityAwardHandler::getGrowthAward(int sid) { send(sid, command(ActivityRequest::ClaimForPort).number16(sid)); }
void ActivityAwardHandler::getPlaceAward(int promotion) { send(promotion, command(ActivityRequest::ClaimRankPrize).number16(promotion)); }

void ActivityAwardHandler::getLoginDay(int sid)
{
    send(sid, command(ActivityRequest::AboutSeaDays).byte(ActivityRequest::ClaimDay).byte(sid));
}

void ActivityAwardHandler::buyLoginDay(int sid)
{
    send(sid, command(ActivityRequest::AboutSeaDays).byte(ActivityRequest::BuyBackDay).byte(sid));
}

void ActivityAwardHandler::getRechargeDay(int sid)
{
    send(sid, command(ActivityRequest::AboutGemDays).byte(ActivityRequest::ClaimDay).number16(sid));
}

void ActivityAwardHandler::send(int sid, const Command& request)
{
    m_sid = sid;
    order(ServerPort::activity, request);
}

void ActivityAwardHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    IoBuffer& reply = *event.reply();
    const int command = event.actionId();
    // The reply about spent gems is a bare amount, the others bring a list of rewards.
    AwardPane::showPictures(command == ActivityRequest::ClaimForGemsSpent ? AwardPane::Awards { { AwardObj::Gems, reply.readInt() } }
                                                                          : AwardObj::bytesReadAwards(&reply));
    // The rewards have been read by now, so the buffer stands at the number behind them.
    m_taken(m_sid,
        command == ActivityRequest::AboutSeaDays       ? reply.readInt()
            : command == ActivityRequest::AboutGemDays ? reply.readUnsignedByte()
                                                       : 0);
}
