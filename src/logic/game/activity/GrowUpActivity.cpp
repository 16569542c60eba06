/*
 * Reads the growth plan's state and keeps two maps of rewards taken, by level and by count.
 */
#include "game/activity/GrowUpActivity.h"

#include "client/IoBuffer.h"

void GrowUpActivity::bytesRead(client::IoBuffer* buffer)
{
    m_isJoin = buffer->readBoolean();
    for (int i = buffer->limitCount(buffer->readUnsignedShort(), 2); i > 0; --i) {
        // Read on a line of its own: since C++17 the right side of an assignment is evaluated
        // first, so the flag would otherwise be read before its level.
        int level = buffer->readByte();
        m_levelAwards[level] = buffer->readBoolean();
    }
    m_currentNum = buffer->readInt();
    for (int i = buffer->limitCount(buffer->readUnsignedShort(), 5); i > 0; --i) {
        int count = buffer->readInt();
        m_numAwards[count] = buffer->readBoolean();
    }
}
