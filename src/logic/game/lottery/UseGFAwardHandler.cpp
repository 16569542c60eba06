/*
 * Claims a spending stage, which is named by the gems it asks for, and passes the won prizes on to
 * the callback or to an award pane.
 */
#include "game/lottery/UseGFAwardHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/activity/ActivityManager.h"
#include "game/core/Command.h"
#include "game/core/Tell.h"
#include "game/lottery/UseGFAwardManager.h"

bool UseGFAwardHandler::getUseGFAwardActivityAward(int stageGems)
{
    return order(ServerPort::activity, command(ActivityRequest::ClaimForSpending).number(stageGems));
}

void UseGFAwardHandler::action(client::ActionEvent& event)
{
    if (!event.reply()) {
        tellFailure(event);
        return m_answer({});
    }
    // The server repeats the stage's gems in front of the awards, so the handler needn't remember
    // which stage it asked for.
    const int stageGems = event.reply()->readInt();
    const Awards won = AwardObj::bytesReadAwards(event.reply());
    // If the activity has ended meanwhile, there is no stage to mark, but the prizes are still
    // shown.
    if (auto* spending = ActivityManager::find<UseGFAwardManager>())
        spending->changeAwardState(stageGems);
    if (!m_answer)
        return AwardPane::showPictures(won); // the activity's screen is closed
    m_answer(won);
}
