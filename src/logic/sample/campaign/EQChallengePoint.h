#pragma once

#include "sample/campaign/DuelPoint.h"

#include <vector>

// A point where ship equipment is won.
class EQChallengePoint : public engine::Copying<EQChallengePoint, DuelPoint> {
public:
    int getLimitCount() const { return m_limitCount; }
    void setLimitCount(int limitCount) { m_limitCount = limitCount; }
    int getChallengeCount() const { return m_challengeCount; }
    void setChallengeCount(int challengeCount) { m_challengeCount = challengeCount; }
    int getResetCount() const { return m_resetCount; }
    void setResetCount(int resetCount) { m_resetCount = resetCount; }
    int getResetLimitCount() const { return m_resetLimitCount; }
    void setResetLimitCount(int resetLimitCount) { m_resetLimitCount = resetLimitCount; }
    int getPrevPoint() const { return m_prevPoint; }
    void setPrevPoint(int prevPoint) { m_prevPoint = prevPoint; }
    std::vector<int>& getGemCost() { return m_gemCost; }

private:
    int m_limitCount = 0;
    int m_challengeCount = 0; // how often the player has fought here today since the last reset
    int m_resetCount = 0;
    int m_resetLimitCount = 0;
    int m_prevPoint = 0;
    std::vector<int> m_gemCost; // the price of each reset
};
