/*
 * Sends two kinds of reports and two kinds of claims through one function and handles their
 * replies alike: pictures of the remembered awards, then the callback.
 */
#include "game/activity/ShareActivityHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/core/Command.h"
#include "game/core/Tell.h"

void ShareActivityHandler::reportShare() { send(ActivityRequest::ReportInvitation); }
void ShareActivityHandler::getAward(std::vector<AwardObj> awards) { send(ActivityRequest::ClaimForInvitation, std::move(awards)); }
void ShareActivityHandler::reportGrade() { send(ActivityRequest::ReportRating); }
void ShareActivityHandler::getGradeAward(std::vector<AwardObj> awards) { send(ActivityRequest::ClaimForRating, std::move(awards)); }

void ShareActivityHandler::send(int number, std::vector<AwardObj> awards)
{
    // A report passes no awards, which empties the list, so its reply shows no pictures.
    m_awards = std::move(awards);
    order(ServerPort::activity, command(number));
}

void ShareActivityHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    // The pictures come from the caller's list; the reply's content isn't read.
    if (!m_awards.empty())
        AwardPane::showPictures(m_awards);
    m_done();
}
