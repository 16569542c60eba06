/*
 * Holds the points race: its times, its matches with their reward steps, and the rankings received
 * so far. bytesRead sets up the race, updateWithData then changes scores and step states in the
 * matches already known, and bytesReadTheRankListDict adds or replaces rankings. The claim checks
 * only look at this stored state, so a ranking counts for them once it has been received.
 */
#include "game/activity/WarActivity.h"

#include "client/ClientHelpers.h"
#include "client/ReadMoment.h"
#include "game/activity/EfficientPromotion.h"
#include "kit/FindIn.h"
#include "sample/RecordReader.h"

#include <algorithm>

using namespace engine;

namespace {

ActivityRecord::Kind<WarActivity> warActivity;

// These two numbers come before the matches in both messages and must be read past, or all later
// fields would be read from the wrong place.
void skipReserved(client::IoBuffer& buffer)
{
    buffer.readInt();
    buffer.readInt();
}

} // namespace

void WarActivity::bytesRead(client::IoBuffer* buffer)
{
    const int startTime = client::readMoment(*buffer);
    // The start time identifies the race. If the same race is sent again, its rankings stay; the
    // comparison must come before m_startTime is overwritten.
    if (startTime != m_startTime)
        m_rankLists.clear(); // they belong to the race before
    m_startTime = startTime;
    m_endTime = client::readMoment(*buffer);
    m_activityEndTime = client::readMoment(*buffer);
    skipReserved(*buffer);
    for (const Ref<MilitaryMatchInfo>& match : readRecords<MilitaryMatchInfo>(*buffer, buffer->readByte()))
        m_matches[match->getMatchType()] = match;
}

void WarActivity::tellTimes(EfficientPromotion& row) const
{
    // Leaves the row's times unset until the start is within the clock's inaccuracy. If that were
    // 5 seconds and the start 1000, the times would be set from 996 on.
    if (client::currentRectifiedTimeSeconds() + client::clockInaccuracy <= m_startTime) // the server sends the race as it begins
        return;
    row.setTime(m_activityEndTime);
    row.setAwardTime(m_endTime);
}

void WarActivity::bytesReadTheRankListDict(client::IoBuffer* buffer)
{
    for (const Ref<MilitaryMatchRankList>& list : readRecords<MilitaryMatchRankList>(*buffer, buffer->readUnsignedShort()))
        m_rankLists[list->getType()] = list;
}

void WarActivity::updateWithData(client::IoBuffer* buffer)
{
    skipReserved(*buffer);
    for (int i = buffer->limitCount(buffer->readByte()); i > 0; --i) {
        MilitaryMatchInfo* match = getOneMatchInfoWithMatchType(buffer->readByte());
        // Score and steps are read even for an unknown match, so that the next match is read from
        // the right place.
        int score = buffer->readInt();
        if (match)
            match->setCurrentScore(score);
        for (int j = buffer->limitCount(buffer->readUnsignedShort()); j > 0; --j) {
            int rewardType = buffer->readUnsignedShort();
            int status = buffer->readByte();
            // An unknown reward type is skipped in the same way, after its status has been read.
            if (MilitaryMatchRewardInfo* step = match ? match->getOneRewardInfoWithRewardType(rewardType) : nullptr)
                step->setStatus(status);
        }
    }
}

MilitaryMatchInfo* WarActivity::getOneMatchInfoWithMatchType(int matchType) const { return findIn(m_matches, matchType); }

MilitaryMatchRankList* WarActivity::getOneMilitaryMatchRankListWithType(int listType) const { return findIn(m_rankLists, listType); }

MilitaryMatchRewardInfo* WarActivity::getOneRewardInfoWithMatchType_RewardType(int matchType, int rewardType) const
{
    MilitaryMatchInfo* match = getOneMatchInfoWithMatchType(matchType);
    return match ? match->getOneRewardInfoWithRewardType(rewardType) : nullptr;
}

MilitaryMatchRewardInfo* WarActivity::getOneRewardInfoWithRanklistType_Rank(int listType, int rank) const
{
    MilitaryMatchRankList* list = getOneMilitaryMatchRankListWithType(listType);
    return list ? list->getOneRewardInfoWithRank(rank) : nullptr;
}

bool WarActivity::hasClaim() const
{
    return isStepWaiting() || std::ranges::any_of(m_rankLists, [this](const auto& list) { return isPrizeWaiting(list.first); });
}

bool WarActivity::isStepWaiting() const
{
    return std::ranges::any_of(m_matches, [](const auto& match) {
        return std::ranges::any_of(
            match.second->getTheRewardInfoDict(), [](const auto& step) { return step.second->getStatus() == ClaimState::Claimable; });
    });
}

bool WarActivity::isPrizeWaiting(int ranking) const
{
    const MilitaryMatchRankList* list = getOneMilitaryMatchRankListWithType(ranking);
    const MilitaryMatchCompetitorInfo* self = list ? list->getSelfCompetitorInfo() : nullptr;
    // Being claimable isn't enough: the player's rank must also have a reward in this ranking.
    return self && self->getStatus() == MilitaryMatchRewardInfo::Claimable
        && getOneRewardInfoWithRanklistType_Rank(ranking, self->getRank());
}
