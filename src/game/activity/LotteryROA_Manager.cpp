/*
 * Reads the state of a draw from the server's bytes. bytesRead takes the end time and a count,
 * then hands the same buffer to bytesRead_flush for the terms, so the order of the reads is the
 * format.
 */
#include "game/activity/LotteryROA_Manager.h"

#include "classLoad/ClassLoader.h"
#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"

using client::IoBuffer;

namespace {
Delegating<LotteryROA_Manager> _LotteryROA_Manager("LotteryROA_Manager");
}

void LotteryROA_Manager::bytesRead(IoBuffer& buffer)
{
    m_endTime = buffer.readInt();
    // Without a positive end time reading stops here, and the other fields keep what they held.
    if (m_endTime <= 0)
        return;
    m_endTime = client::timeIn(m_endTime);
    m_drawn = buffer.readShort();
    bytesRead_flush(buffer);
}

void LotteryROA_Manager::bytesRead_flush(IoBuffer& buffer)
{
    constexpr int cells = 14;
    m_allowed = buffer.readShort();
    m_usesGems = buffer.readBoolean();
    m_isRecruit = buffer.readBoolean();
    m_costs.clear();
    for (int i = buffer.limitCount(m_allowed, 4); i > 0; --i)
        m_costs.push_back(buffer.readInt());
    m_multipliers.clear();
    for (int i = 0; i < cells; ++i)
        m_multipliers.push_back(buffer.readFloat());
}
