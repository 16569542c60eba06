/*
 * Fetches rankings of the points race and claims its two kinds of rewards, for a place in a
 * ranking and for a step in a match. A claim's reply isn't read; m_type and m_step, set when the
 * claim is sent, lead back to the reward in WarActivity. The race is updated before the event is
 * fired.
 */
#include "game/activity/WarfareHandler.h"

#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/AwardPane.h"
#include "game/activity/ActivityManager.h"
#include "game/activity/WarActivity.h"
#include "game/core/Command.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

namespace {

// Marks the reward as claimed, so that it no longer counts as waiting, and shows its pictures.
// Null is ignored, since the race may not have that reward.
void take(MilitaryMatchRewardInfo* step)
{
    if (!step)
        return;
    step->setStatus(MilitaryMatchRewardInfo::Claimed);
    AwardPane::showPictures(step->getTheRewardObjArray());
}

} // namespace

void WarfareHandler::sendGetWarActivityRankListRequestToServer(int listType)
{
    access(ServerPort::race, command(RaceRequest::GetRanking).byte(listType));
}

void WarfareHandler::sendGetWarActivityRankRewardRequestToServer(int listType)
{
    const auto* race = ActivityManager::find<WarActivity>();
    const auto* list = race ? race->getOneMilitaryMatchRankListWithType(listType) : nullptr;
    const auto* self = list ? list->getSelfCompetitorInfo() : nullptr;
    m_type = listType;
    // The rank is kept from the moment of the claim; 0 if the ranking or the player's own row in
    // it isn't there.
    m_step = self ? self->getRank() : 0;
    order(ServerPort::race, command(RaceRequest::ClaimPrize).byte(listType).number16(m_step));
}

void WarfareHandler::sendGetMilitaryMatchRewardRequestToServerWithMatchType_RewardType(int matchType, int rewardType)
{
    m_type = matchType;
    m_step = rewardType;
    order(ServerPort::race, command(RaceRequest::ClaimStep).byte(matchType).byte(rewardType));
}

void WarfareHandler::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    auto* race = ActivityManager::find<WarActivity>(); // null if the race has ended meanwhile
    if (!race)
        return;
    // Indexed by the action id below, so the order must follow the numbers of the race requests.
    constexpr int events[] { WarActivity::eventRankings, WarActivity::eventPlaceTaken, WarActivity::eventStepTaken };
    if (event.actionId() == RaceRequest::GetRanking)
        race->bytesReadTheRankListDict(event.reply());
    else if (event.actionId() == RaceRequest::ClaimStep)
        take(race->getOneRewardInfoWithMatchType_RewardType(m_type, m_step));
    else {
        take(race->getOneRewardInfoWithRanklistType_Rank(m_type, m_step));
        // isPrizeWaiting goes by the status in the player's own row, so marking the reward alone
        // would leave the prize shown as waiting.
        if (auto* list = race->getOneMilitaryMatchRankListWithType(m_type); list && list->getSelfCompetitorInfo())
            list->getSelfCompetitorInfo()->setStatus(MilitaryMatchRewardInfo::Claimed);
    }
    fire(events[event.actionId()]);
}
