/*
 * Reads an alliance in one of two buffer layouts, and copies the figures that change from a newer
 * record of it.
 */
#include "game/alliance/AllianceInfo.h"

void AllianceInfo::bytesRead(client::IoBuffer* buffer)
{
    m_rank = buffer->readUnsignedShort();
    m_name = buffer->readUtf();
    m_num = buffer->readUnsignedByte();
    m_power = buffer->readInt();
    m_isApply = buffer->readBoolean();
}

// Carries an id and a banner instead of rank and m_isApply, which keep their values.
void AllianceInfo::readEnemy(client::IoBuffer* buffer)
{
    m_allianceId = buffer->readInt();
    m_name = buffer->readUtf();
    m_num = buffer->readUnsignedByte();
    m_power = buffer->readInt();
    m_banner.bytesRead(buffer);
}

void AllianceInfo::follow(const AllianceInfo& newer)
{
    m_num = newer.m_num;
    m_power = newer.m_power;
}
