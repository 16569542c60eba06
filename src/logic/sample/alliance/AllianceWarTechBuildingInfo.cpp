/*
 * Reads a building's level and points from a buffer, and keeps the points needed for the next
 * level in step with the level.
 */
#include "sample/alliance/AllianceWarTechBuildingInfo.h"

#include "client/IoBuffer.h"

void AllianceWarTechBuildingInfo::bytesRead(client::IoBuffer* buffer)
{
    setLevel(buffer->readByte());
    m_techPointsOnBuilding = buffer->readInt();
}

void AllianceWarTechBuildingInfo::setLevel(int level)
{
    m_level = level;
    // Past the end of the list the former value stays: with 3 entries, level 3 changes nothing.
    if (level >= 0 && level < static_cast<int>(m_techPointRequiredForLevelUpArray.size()))
        m_techPointsForCurLevel = m_techPointRequiredForLevelUpArray[static_cast<std::size_t>(level)];
}
