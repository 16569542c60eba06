/*
 * Reads one fight and sorts its two fighters into own side and enemy. The manager must already
 * know the own alliance's id, since comparing with it decides which side comes first.
 */
#include "game/alliancewar/NewAllianceWar_fightShowData.h"

#include "client/IoBuffer.h"
#include "game/alliancewar/NewAllianceWarManager.h"

void NewAllianceWar_fightShowData::bytesRead(client::IoBuffer* buffer)
{
    m_rounds = buffer->readUnsignedByte();
    m_fields = buffer->readUnsignedByte();
    m_fightEmailId = buffer->readInt();
    m_isFirst = buffer->readInt() == NewAllianceWarManager::getInstance().getMyAllianceId();

    Fighter& first = m_isFirst ? m_my : m_enemy;
    first.level = buffer->readUnsignedByte();
    first.name = buffer->readUtf();
    // The flag tells whether the first fighter won. If he lost (false) and is the enemy (false),
    // the values are equal and the own side has won.
    m_isWin = buffer->readBoolean() == m_isFirst;
    first.headSid = buffer->readInt();
    first.headFrameSid = buffer->readInt();

    Fighter& second = m_isFirst ? m_enemy : m_my;
    second.level = buffer->readUnsignedByte();
    second.name = buffer->readUtf();
    second.headSid = buffer->readInt();
    second.headFrameSid = buffer->readInt();
}
