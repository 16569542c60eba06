#include "scene/crossserver/CrossServerReport.h"

#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/mail/Email.h"
#include "scene/PromptDialogLayer.h"

client::IoBuffer crossServerReportRequest(int reportId, bool isAttack)
{
    client::IoBuffer payload;
    payload.writeByte(crossServerReport);
    payload.writeInt(reportId);
    payload.writeBoolean(isAttack);
    return payload;
}

void showCrossServerReport(client::ActionEvent& event)
{
    client::IoBuffer* reply = event.reply();
    if (!reply)
        return PromptDialogLayer::tell(Global::translate(event.errorMessage()));
    auto mail = engine::make<Email>();
    mail->setType(Email::CrossServerReport);
    mail->readCrossServerFightDetail(reply);
    openScreen("ReadCrossServerFightReportBorder", mail.get());
}
