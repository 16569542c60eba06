/*
 * Feeds the fleet chooser from the alliance instead of the player: the limit follows the
 * alliance's level, and the ships are those in the pool that can sail. Without an alliance both
 * come out empty.
 */
#include "game/alliancebattle/AllianceFleetChoicer.h"

#include "game/alliance/Alliance.h"
#include "game/core/Global.h"

int AllianceFleetChoicer::limitOfAlliance()
{
    const Alliance* alliance = Alliance::own();
    // Levels count from 1 but the array from 0, so level 3 reads index 2.
    return alliance ? Global::valueAtIndex(Alliance::troopArray, alliance->getLevel() - 1) : 0;
}

std::map<int, int> AllianceFleetChoicer::ownedShips() const
{
    std::map<int, int> ships;
    if (const AllianceFight* fight = AllianceFight::own())
        for (const engine::Ref<Troop>& troop : fight->getShips())
            if (canSail(troop->getSid()))
                ships[troop->getSid()] = troop->getNum();
    return ships;
}
