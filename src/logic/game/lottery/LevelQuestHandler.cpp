/*
 * Orders a draw on the chart and ends in one of two callbacks, m_refused after a failure or
 * m_found with the awards. The activity is updated before m_found runs, so the callback already
 * finds the new place there.
 */
#include "game/lottery/LevelQuestHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/LevelQuestActivity.h"
#include "game/core/Command.h"
#include "game/core/Tell.h"

bool LevelQuestHandler::sendLevelQuestRequestToServerWithTargetLevelQuestSid(int questSid)
{
    return order(ServerPort::activity, command(ActivityRequest::DrawPlace).number16(questSid));
}

void LevelQuestHandler::action(client::ActionEvent& event)
{
    if (!event.reply()) {
        tellFailure(event);
        return m_refused();
    }
    const int place = event.reply()->readShort();
    const Awards awards = AwardObj::bytesReadAwards(event.reply());
    if (auto* chart = ActivityManager::find<LevelQuestActivity>()) {
        // The reply's place and awards are all that is read, so the used chance is counted here.
        chart->setShippingChanceUsed(chart->getShippingChanceUsed() + 1);
        chart->setCurrentLevelQuestSid(place);
    }
    if (!m_found)
        return AwardPane::showPictures(awards); // the chart's screen is closed
    m_found(awards);
}
