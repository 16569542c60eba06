/*
 * Reads friends' events in two layouts and tells whether one still waits for an answer.
 */
#include "sample/role/FriendEvent.h"

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"

void FriendEvent::bytesRead(client::IoBuffer* buffer)
{
    m_eventId = buffer->readInt();
    m_type = buffer->readUnsignedByte();
    m_name = buffer->readUtf();
    m_headSid = buffer->readInt();
    m_frameSid = buffer->readInt();
}

// Leaves m_type and m_eventId as they are, so the caller has to set the type on which isUntreated
// depends.
void FriendEvent::readHelpRequest(client::IoBuffer* buffer)
{
    m_playerId = buffer->readInt();
    m_name = buffer->readUtf();
    m_headSid = buffer->readInt();
    m_frameSid = buffer->readInt();
    m_helpType = buffer->readByte();
    if (m_helpType == helpWithBoss) {
        m_bossId = buffer->readInt();
        m_bossLv = buffer->readInt();
        m_bossTime = buffer->readInt();
    } else {
        m_sid = buffer->readInt();
        m_buildIndex = buffer->readInt();
    }
    setBuildTime(buffer->readInt());
}

// Zero or less means that the request doesn't run out.
void FriendEvent::setBuildTime(int seconds) { m_endTime = seconds > 0 ? client::timeIn(seconds) : endless; }

bool FriendEvent::isUntreated() const
{
    if (m_type != HelpRequest && m_type != Invitation)
        return false;
    // The boss's end is compared with the server's clock, the build time below with the device's;
    // the two mustn't be mixed.
    if (m_helpType == helpWithBoss)
        return m_bossTime > client::currentRectifiedTimeSeconds();
    return m_endTime == endless || m_endTime > client::currentTimeSeconds();
}
