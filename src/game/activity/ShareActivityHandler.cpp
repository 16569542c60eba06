/*
 * Turns four calls into one-byte commands on the activity port, all by way of send. It keeps the
 * awards that the caller passes, and action shows them once the server has agreed, then calls
 * m_done.
 */
#include "game/activity/ShareActivityHandler.h"

#include "game/core/Global.h"
#include "game/core/ServerPort.h"
#include "game/core/Tell.h"
#include "scene/AwardPane.h"

void ShareActivityHandler::reportShare() { send(13); }
void ShareActivityHandler::getAward(std::vector<AwardObj> awards) { send(12, std::move(awards)); }
void ShareActivityHandler::reportGrade() { send(9); }
void ShareActivityHandler::getGradeAward(std::vector<AwardObj> awards) { send(8, std::move(awards)); }

void ShareActivityHandler::send(int command, std::vector<AwardObj> awards)
{
    // Set on each call, so a report clears what an earlier claim left and its reply shows no
    // awards.
    m_awards = std::move(awards);
    client::IoBuffer payload;
    payload.writeByte(command);
    order(ServerPort::activity, payload, command);
}

void ShareActivityHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    if (!m_awards.empty())
        AwardPane::showPictures(m_awards);
    m_done();
}
