/*
 * Sends the three orders about the chart and brings the JigSaw up to date from their answers. Each
 * order passes its command as the action id too, and action() tells the answers apart by it.
 */
#include "game/lottery/JigSawHandler.h"

#include "common/ServerPort.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/lottery/JigSaw.h"
#include "sample/AwardObj.h"
#include "scene/AwardPane.h"

namespace {
enum Command { Draw = 19, Award, Buy };
} // namespace

void JigSawHandler::draw(bool isTen)
{
    client::IoBuffer payload = command(Draw);
    payload.writeBoolean(isTen);
    order(ServerPort::activity, payload, Draw);
}

void JigSawHandler::buy(int piece)
{
    client::IoBuffer payload = command(Buy);
    payload.writeByte(piece);
    order(ServerPort::activity, payload, Buy);
}

void JigSawHandler::getAward() { order(ServerPort::activity, command(Award), Award); }

void JigSawHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    client::IoBuffer& reply = *event.reply();
    JigSaw& picture = JigSaw::instance();
    if (event.actionId() == Award) {
        picture.usePicture();
        AwardPane::showPictures(AwardObj::bytesReadAwards(&reply));
        return m_changed();
    }
    // A draw's reply has the free-draw part ahead of the counts, so that must be read first; a
    // purchase's reply begins with the counts.
    if (event.actionId() == Draw)
        picture.readFreeDraw(reply);
    picture.readCounts(reply);
    m_changed();
}
