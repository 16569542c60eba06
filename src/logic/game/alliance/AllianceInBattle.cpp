/*
 * Fills the record of a war from a buffer, with its time stored as a moment.
 */
#include "game/alliance/AllianceInBattle.h"

#include "client/ReadMoment.h"

void AllianceInBattle::bytesRead(client::IoBuffer* buffer)
{
    m_allianceName = buffer->readUtf();
    m_banner.bytesRead(buffer);
    m_type = buffer->readUnsignedByte();
    m_time = client::readMomentFromNow(*buffer);
}
