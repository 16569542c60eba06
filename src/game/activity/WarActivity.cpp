/*
 * Holds the matches and rankings of a points race, each in a map by its type. bytesRead and
 * bytesReadTheRankListDict put in whole records, while updateWithData changes scores and step
 * states in matches that are there already, so it has an effect only after bytesRead. The getters
 * look up a record by type and pass the question on to it.
 */
#include "game/activity/WarActivity.h"

#include "client/ClientHelpers.h"
#include "game/activity/EfficientPromotion.h"
#include "sample/RecordReader.h"

using namespace engine;

namespace {

ActivityRecord::Kind<WarActivity> _WarActivity;

// The pointer is borrowed from the map's Ref. Don't keep it across a read, which may replace the
// record.
template <class T> T* find(const std::map<int, Ref<T>>& records, int key)
{
    auto found = records.find(key);
    return found == records.end() ? nullptr : found->second.get();
}

// These eight bytes are read just to reach what lies behind them.
void skipReserved(client::IoBuffer& buffer)
{
    buffer.readInt();
    buffer.readInt();
}

} // namespace

void WarActivity::bytesRead(client::IoBuffer* buffer)
{
    m_startTime = buffer->readInt();
    m_endTime = buffer->readInt();
    m_activityEndTime = buffer->readInt();
    skipReserved(*buffer);
    // A match replaces the one of the same type. Types that aren't sent this time stay in the map.
    for (const Ref<MilitaryMatchInfo>& match : readRecords<MilitaryMatchInfo>(*buffer, buffer->readByte()))
        m_matches[match->getMatchType()] = match;
}

void WarActivity::tellTimes(EfficientPromotion& row) const
{
    // Up to and including the start the row is left as it is. After it, the row's time is the
    // activity's end, and its award time is the earlier field, m_endTime.
    if (client::currentRectifiedTimeSeconds() <= m_startTime)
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
        // Read even where the match is unknown, or the following reads would start at the wrong
        // byte. An unknown match with two steps still takes 12 bytes after its type: 4 for the
        // score, 2 for the count and 3 for each step.
        int score = buffer->readInt();
        if (match)
            match->setCurrentScore(score);
        for (int j = buffer->limitCount(buffer->readUnsignedShort()); j > 0; --j) {
            int rewardType = buffer->readUnsignedShort();
            int status = buffer->readByte();
            // A step that isn't found is passed over, with its bytes already read.
            if (MilitaryMatchRewardInfo* step = match ? match->getOneRewardInfoWithRewardType(rewardType) : nullptr)
                step->setStatus(status);
        }
    }
}

MilitaryMatchInfo* WarActivity::getOneMatchInfoWithMatchType(int matchType) const { return find(m_matches, matchType); }

MilitaryMatchRankList* WarActivity::getOneMilitaryMatchRankListWithType(int listType) const { return find(m_rankLists, listType); }

// Null where either the match or the step in it is missing, so callers have to check once.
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
