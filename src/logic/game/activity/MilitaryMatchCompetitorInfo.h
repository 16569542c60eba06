#pragma once

#include "client/IoBuffer.h"
#include "engine/base/Object.h"

#include <string>

// A player or an alliance in a ranking of the points race
class MilitaryMatchCompetitorInfo : public engine::Object {
public:
    void bytesRead(client::IoBuffer* buffer)
    {
        m_name = buffer->readUtf();
        m_score = buffer->readInt();
        m_status = buffer->readByte();
        m_level = buffer->readByte();
    }

    const std::string& getName() const { return m_name; }
    void setName(std::string name) { m_name = std::move(name); }
    int getScore() const { return m_score; }
    void setScore(int score) { m_score = score; }
    int getLevel() const { return m_level; }
    int getRank() const { return m_rank; } // from 1; 0 if the player or the alliance has no place
    void setRank(int rank) { m_rank = rank; }
    int getType() const { return m_type; } // MilitaryMatchRankList::Type: whether this is a player or an alliance
    void setType(int type) { m_type = type; }
    int getStatus() const { return m_status; } // ClaimState of the reward for this place
    void setStatus(int status) { m_status = status; }

private:
    std::string m_name;
    int m_score = 0;
    int m_level = 0;
    int m_rank = 0;
    int m_type = 0;
    int m_status = 0;
};
