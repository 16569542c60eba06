/*
 * Sends the two requests for the way from harbour to harbour and handles their replies. A claim
 * shows the rewards that the reply lists and then fires the event.
 */
#include "game/activity/ProgreesiveHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/activity/ProgreesivePromotionsManager.h"
#include "game/core/Command.h"
#include "game/core/Tell.h"
#include "sample/AwardObj.h"

void ProgreesiveHandler::getProgreesiveActivityAward(int sid)
{
    order(ServerPort::activity, command(ActivityRequest::ClaimStep).number16(sid));
}

void ProgreesiveHandler::progreesiveActivityJumpFinish() { order(ServerPort::activity, command(ActivityRequest::ArriveAtStep)); }

void ProgreesiveHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    // The reply to an arrival needs no action here, and only a failure is told to the player.
    if (event.actionId() != ActivityRequest::ClaimStep)
        return;
    AwardPane::showPictures(AwardObj::bytesReadAwards(event.reply()));
    fire(ProgreesivePromotionsManager::eventAward);
}
