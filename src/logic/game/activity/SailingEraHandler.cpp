/*
 * Claims the reward for one point of the route and passes the awards read from the reply to the
 * global listeners as MarivoPromotionsManager::eventAward; without a reply, tellFailure is called
 * and no event goes out.
 */
#include "game/activity/SailingEraHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "game/activity/MarivoPromotionsManager.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

void SailingEraHandler::getMarivoActivityAward(int pointSid)
{
    order(ServerPort::activity, command(ActivityRequest::ClaimSailingEra).number16(pointSid));
}

void SailingEraHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    auto awards = engine::make<AwardList>(AwardObj::bytesReadAwards(event.reply()));
    Global::globalListenerList->changeO(nullptr, MarivoPromotionsManager::eventAward, awards.get());
}
