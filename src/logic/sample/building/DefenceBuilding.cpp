/*
 * Finds how many weapons fit by the level of the player, as the building itself can't be upgraded,
 * and describes the building as text.
 */
#include "sample/building/DefenceBuilding.h"

#include "engine/base/Format.h"
#include "game/core/Global.h"
#include "sample/role/Player.h"

int DefenceBuilding::getCapacityLimit(Player* player) const { return Global::valueAtIndex(m_defenceCapacityArray, player->getLevel()); }

std::string DefenceBuilding::toString() const
{
    return PropBuilding::toString()
        + engine::formatText(",[defenceNum=%d],[defenceType=%d],[unitSid=%d]", m_defenceNum, m_defenceType, m_unitSid);
}
