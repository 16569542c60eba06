#pragma once

#include "client/IoBuffer.h"
#include "common/ClaimState.h"
#include "engine/base/Object.h"
#include "sample/AwardObj.h"

// A reward of the points race, either for a number of points or for places in a ranking
class MilitaryMatchRewardInfo : public engine::Object {
public:
    using enum ClaimState::State;

    void bytesRead(client::IoBuffer* buffer)
    {
        m_rewardType = buffer->readUnsignedShort();
        m_startRank = buffer->readInt();
        m_endRank = buffer->readInt();
        m_scoreRequired = buffer->readInt();
        m_status = buffer->readByte();
        m_awards = AwardObj::bytesReadAwards(buffer);
    }

    int getRewardType() const { return m_rewardType; } // which of the rewards this is, counted from 0
    // The first and the last rank that get the reward. For a reward for points, the server sends two numbers here that the page
    // shows.
    int getStartRank() const { return m_startRank; }
    int getEndRank() const { return m_endRank; }
    bool holds(int rank) const { return m_startRank <= rank && rank <= m_endRank; }
    int getScoreRequired() const { return m_scoreRequired; }
    int getStatus() const { return m_status; }
    void setStatus(int status) { m_status = status; }
    const std::vector<AwardObj>& getTheRewardObjArray() const { return m_awards; }

private:
    int m_rewardType = 0;
    int m_startRank = 0;
    int m_endRank = 0;
    int m_scoreRequired = 0;
    int m_status = NotClaimable;
    std::vector<AwardObj> m_awards;
};
