#pragma once

#include "client/IoBuffer.h"
#include "engine/base/Object.h"

#include <string>

// What a fighter of the alliances' war has done in it.
class allianceWarRankPlayer : public engine::Object {
public:
    void bytesRead(client::IoBuffer* buffer)
    {
        m_name = buffer->readUtf();
        m_power = buffer->readInt();
        m_killNum = buffer->readInt();
        m_winNum = buffer->readInt();
    }

    int getRank() const { return m_rank; } // the fighter's place in the ranking, from 1
    void setRank(int rank) { m_rank = rank; }
    const std::string& getName() const { return m_name; }
    int getPower() const { return m_power; }
    int getKillNum() const { return m_killNum; } // number of ships that the fighter has sunk
    int getWinNum() const { return m_winNum; }

private:
    int m_rank = 0;
    std::string m_name;
    int m_power = 0;
    int m_killNum = 0;
    int m_winNum = 0;
};
