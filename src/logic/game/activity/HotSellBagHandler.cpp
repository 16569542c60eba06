/*
 * Orders a bag and handles the reply. The sid for m_bought comes from the reply, so nothing is
 * kept between buy and action; without a reply the failure is told and m_bought isn't called.
 */
#include "game/activity/HotSellBagHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "sample/AwardObj.h"

void HotSellBagHandler::buy(int sid) { order(ServerPort::activity, command(ActivityRequest::BuyBag).number16(sid)); }

void HotSellBagHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    client::IoBuffer& reply = *event.reply();
    const int sid = reply.readUnsignedShort();
    std::vector<AwardObj> awards;
    // An award that fails to read is left out of the pane.
    for (int i = reply.limitCount(reply.readUnsignedShort()); i > 0; --i)
        if (AwardObj award; award.bytesReadAward(&reply))
            awards.push_back(award);
    AwardPane::showPictures(awards);
    m_bought(sid);
}
