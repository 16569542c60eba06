#pragma once

#include "client/IoBuffer.h"
#include "engine/base/Object.h"
#include "sample/AwardObj.h"

// A step of a points race and what it brings: for so many points, or for a place in a ranking.
class MilitaryMatchRewardInfo : public engine::Object {
public:
    enum Status { Locked, Claimable, Claimed };

    void bytesRead(client::IoBuffer* buffer)
    {
        m_rewardType = buffer->readUnsignedShort();
        m_startRank = buffer->readInt();
        m_endRank = buffer->readInt();
        m_scoreRequired = buffer->readInt();
        m_status = buffer->readByte();
        m_awards = AwardObj::bytesReadAwards(buffer);
    }

    int getRewardType() const { return m_rewardType; } // 0 is the first step
    // The places that it is for. A step for points shows these two as numbers.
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
    int m_status = Locked;
    std::vector<AwardObj> m_awards;
};
