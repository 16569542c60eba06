/*
 * Reads one fight: its id, time and result, then name and alliance of the first and of the second
 * challenger.
 */
#include "game/alliancewar/AllianceWarFightReport.h"

#include "client/IoBuffer.h"

void AllianceWarFightReport::bytesRead(client::IoBuffer* buffer)
{
    m_id = buffer->readInt();
    m_fightTime = buffer->readInt();
    m_fightResult = buffer->readUnsignedByte();
    for (Challenger& challenger : m_challengers) {
        challenger.name = buffer->readUtf();
        challenger.allianceName = buffer->readUtf();
    }
}
