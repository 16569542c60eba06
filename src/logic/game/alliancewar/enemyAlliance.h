/*
 * Holds what the server tells about the opposing alliance. `bytesRead` fills it as one part of the
 * war's data, so it must consume exactly its own fields, in this order, for the values behind them
 * to be read correctly.
 */
#pragma once

#include "client/IoBuffer.h"

#include <string>

class enemyAlliance {
public:
    void bytesRead(client::IoBuffer* buffer)
    {
        m_name = buffer->readUtf();
        m_enemyServerName = buffer->readUtf();
        m_menberNum = buffer->readInt();
        m_power = buffer->readInt();
        // The value isn't kept, but skipping the read would shift the number after it.
        buffer->readBoolean();
        m_remainingPlayerNum = buffer->readInt();
    }

    const std::string& getName() const { return m_name; }
    const std::string& getEnemyServerName() const { return m_enemyServerName; }
    int getMenberNum() const { return m_menberNum; }
    int getPower() const { return m_power; }
    int getRemainingPlayerNum() const { return m_remainingPlayerNum; } // how many members of this alliance haven't been beaten
    void setRemainingPlayerNum(int remainingPlayerNum) { m_remainingPlayerNum = remainingPlayerNum; }

private:
    std::string m_name;
    std::string m_enemyServerName;
    int m_menberNum = 0;
    int m_power = 0;
    int m_remainingPlayerNum = 0;
};
