/*
 * Orders draws, purchases and the reward for a whole chart, and updates the player's JigSaw from
 * the answers before m_changed is called. A refusal leaves the pieces alone and doesn't call
 * m_changed.
 */
#include "game/lottery/JigSawHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/lottery/JigSaw.h"
#include "sample/AwardObj.h"

void JigSawHandler::draw(bool isTen) { order(ServerPort::activity, command(ActivityRequest::DrawPieces).byte(isTen)); }

void JigSawHandler::buy(int piece) { order(ServerPort::activity, command(ActivityRequest::BuyPiece).byte(piece)); }

void JigSawHandler::getAward() { order(ServerPort::activity, command(ActivityRequest::ClaimForChart)); }

void JigSawHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    client::IoBuffer& reply = *event.reply();
    JigSaw& picture = JigSaw::instance();
    if (event.actionId() == ActivityRequest::ClaimForChart) {
        // No counts are read from this reply, so the pieces that were handed in are taken off
        // here.
        picture.usePicture();
        AwardPane::showPictures(AwardObj::bytesReadAwards(&reply));
        return m_changed();
    }
    // Only the answer to a draw has the free draw in front of the counts.
    if (event.actionId() == ActivityRequest::DrawPieces)
        picture.readFreeDraw(reply);
    picture.readCounts(reply);
    m_changed();
}
