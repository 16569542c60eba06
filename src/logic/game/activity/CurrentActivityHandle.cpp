/*
 * Builds the rows of conditions, asks the server for a condition's reward and notes it as taken.
 * The steps share the static RewardsArray: getRewardsArray fills it, sendToGetRewards sends an id,
 * and action clears the claim flag of that row when the reply comes.
 */
#include "game/activity/CurrentActivityHandle.h"

#include "game/core/Global.h"
#include "game/core/Tell.h"

void CurrentActivityHandle::getRewardsArray()
{
    constexpr int conditions = 5;
    RewardsArray.clear();
    // Ids count from 0 but the texts from 1, so id 4 shows text 5.
    for (int id = 0; id < conditions; ++id)
        RewardsArray.push_back({ id, Global::translate("current_activity_condition", id + 1), true });
    fire(eventRows, this);
}

void CurrentActivityHandle::sendToGetRewards(int conditionsID)
{
    constexpr int claim = 21;
    client::IoBuffer payload;
    payload.writeByte(conditionsID);
    order(0, payload, claim);
}

void CurrentActivityHandle::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    const int id = event.reply()->readByte();
    for (CurrentActivityPromotion& row : RewardsArray)
        if (row.conditionsID == id)
            row.canGetRewards = false;
    Global::globalListenerList->changeI(this, eventTaken, id);
}
