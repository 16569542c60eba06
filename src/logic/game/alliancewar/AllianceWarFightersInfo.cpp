/*
 * Reads a fighter's record and gives the order for lists of fighters.
 */
#include "game/alliancewar/AllianceWarFightersInfo.h"

#include "client/IoBuffer.h"

#include <tuple>

void AllianceWarFightersInfo::bytesRead(client::IoBuffer* buffer)
{
    m_id = buffer->readInt();
    m_name = buffer->readUtf();
    m_battlePower = buffer->readInt();
    m_status = buffer->readByte();
}

bool AllianceWarFightersInfo::isBefore(const AllianceWarFightersInfo& other) const
{
    // Status outweighs power: a fighter with power 100 who still fights comes before a beaten one
    // with 900.
    auto key = [](const AllianceWarFightersInfo& fighter) { return std::tuple(fighter.m_status == Fighting, fighter.m_battlePower); };
    return key(*this) > key(other);
}
