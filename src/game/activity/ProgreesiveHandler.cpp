#include "game/activity/ProgreesiveHandler.h"

#include "game/activity/ProgreesivePromotionsManager.h"
#include "game/core/Global.h"
#include "game/core/ServerPort.h"
#include "sample/AwardObj.h"
#include "scene/AwardPane.h"
#include "scene/PromptDialogLayer.h"

namespace {
enum Command { Award = 31, Arrived };
} // namespace

void ProgreesiveHandler::getProgreesiveActivityAward(int sid)
{
    client::IoBuffer payload;
    payload.writeByte(Award);
    payload.writeShort(sid);
    order(ServerPort::activity, payload, Award);
}

void ProgreesiveHandler::progreesiveActivityJumpFinish()
{
    client::IoBuffer payload;
    payload.writeByte(Arrived);
    order(ServerPort::activity, payload, Arrived);
}

void ProgreesiveHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return PromptDialogLayer::tell(Global::translate(event.errorMessage()));
    if (event.actionId() != Award)
        return;
    AwardPane::showPictures(AwardObj::bytesReadAwards(event.reply()));
    Global::globalListenerList->change(nullptr, ProgreesivePromotionsManager::eventAward);
}
