/*
 * Reads a fighter in two steps, first his own data and then his ships and officers, from the same
 * buffer.
 */
#include "game/alliancewar/Player_AllianceWar.h"

#include "client/IoBuffer.h"
#include "sample/RecordReader.h"

using namespace engine;

void Player_AllianceWar::bytesRead(client::IoBuffer* buffer)
{
    m_name = buffer->readUtf();
    m_power = buffer->readInt();
    m_level = buffer->readInt();
    m_headSid = buffer->readInt();
    m_headFrameSid = buffer->readInt();
    m_isDead = buffer->readBoolean();
}

void Player_AllianceWar::bytesReadFleetAndOfficer(client::IoBuffer* buffer)
{
    m_fleets.clear();
    for (const Ref<Fleet>& fleet : readRecords<Fleet>(*buffer, buffer->readUnsignedByte()))
        m_fleets[fleet->getIndex()] = fleet;
    m_officers = OfficerInfo::bytesReadPlaces(buffer);
}
