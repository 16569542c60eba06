/*
 * Reads conditions from the server's data and tests a player against them. The player's own levels
 * are tested first, then his island's buildings.
 */
#include "sample/building/PreCondition.h"

#include "sample/Factories.h"
#include "sample/SampleReader.h"
#include "sample/building/Building.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"

using namespace engine;

Ref<PreCondition> PreCondition::bytesReadPreCondition(client::IoBuffer* buffer)
{
    return readSample<PreCondition>(PreConditionFactory::instance(), "PreCondition", buffer);
}

bool PreCondition::check(Player* player) const
{
    if (player->getLevel() < m_playerLevel || player->getReputationLevel() < m_reputationLevel)
        return false;
    // Without a building type, m_buildLevel has no effect.
    if (m_buildType <= 0)
        return true;
    // One building is enough: with levels 2 and 5, a demand for level 4 is met.
    return std::ranges::any_of(player->getIsland()->getBuildingByType(m_buildType),
        [this](const Ref<Building>& building) { return building->getLevel() >= m_buildLevel; });
}

std::string PreCondition::toString() const
{
    return Sample::toString()
        + formatText(",[buildType=%d],[buildLevel=%d],[playerLevel=%d],[reputationLevelLimit=%d]", m_buildType, m_buildLevel, m_playerLevel,
            m_reputationLevel);
}
