/*
 * Holds the player's score in one kind of fights and the rewards for it. The rewards are read by
 * MilitaryMatchRankList::readSteps, so they are keyed by reward type just as in a ranking.
 */
#pragma once

#include "game/activity/MilitaryMatchRankList.h"
#include "kit/FindIn.h"

// A kind of fights that bring points in the points race
class MilitaryMatchInfo : public engine::Object {
public:
    void bytesRead(client::IoBuffer* buffer)
    {
        m_matchType = buffer->readByte();
        m_currentScore = buffer->readInt();
        m_introduction = buffer->readUtf();
        // The count stands in front of the rewards and is read as an argument, before readSteps
        // touches the buffer.
        m_steps = MilitaryMatchRankList::readSteps(*buffer, buffer->readUnsignedShort());
    }

    int getMatchType() const { return m_matchType; }
    int getCurrentScore() const { return m_currentScore; }
    void setCurrentScore(int currentScore) { m_currentScore = currentScore; }
    const std::string& getIntroduction() const { return m_introduction; } // key of the text that describes the fights
    const MilitaryMatchRankList::Steps& getTheRewardInfoDict() const { return m_steps; }
    // The pointer is borrowed: m_steps owns the reward, and the next bytesRead replaces that map.
    MilitaryMatchRewardInfo* getOneRewardInfoWithRewardType(int rewardType) const { return findIn(m_steps, rewardType); }

private:
    int m_matchType = 0;
    int m_currentScore = 0;
    std::string m_introduction;
    MilitaryMatchRankList::Steps m_steps;
};
