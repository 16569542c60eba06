/*
 * Builds the request for one battle of a pairing and turns the reply into a mail, which the report
 * screen then shows.
 */
#include "scene/crossserver/CrossServerReport.h"

#include "common/Requests.h"
#include "dialogs/Asker.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/mail/Email.h"

client::IoBuffer crossServerReportRequest(int reportId, bool isAttack)
{
    return command(TournamentRequest::GetReport).number(reportId).byte(isAttack);
}

void showCrossServerReport(const engine::Node& page, client::ActionEvent& event)
{
    client::IoBuffer* reply = event.reply();
    if (!reply)
        return tellFailure(event);
    // The answer can come after the player has left the page; then no screen opens, though a
    // failure is told even then.
    if (isLeft(page))
        return;
    auto mail = engine::make<Email>();
    mail->setType(Email::CrossServerReport);
    mail->readCrossServerFightDetail(reply);
    openScreen("ReadCrossServerFightReportBorder", mail.get());
}
