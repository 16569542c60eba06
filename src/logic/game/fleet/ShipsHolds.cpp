/*
 * Works out a cargo from the ship's load, the number of ships and the added percentages of ship
 * type and officers; 0 for an unknown sid.
 */
#include "game/fleet/ShipsHolds.h"

#include "common/AttributeId.h"
#include "game/core/Global.h"
#include "game/officer/OfficersHolds.h"
#include "sample/Factories.h"
#include "sample/prop/Ship.h"
#include "sample/role/AttrAdjustment.h"
#include "sample/role/Player.h"

std::int64_t shipsHolds(int sid, int num, int place)
{
    const auto* ship = PropFactory::instance()->getSample<Ship>(sid);
    if (!ship)
        return 0;
    const int more = Global::player->getAttrAdjustment()->getPercent(ship->getType(), AttributeId::Cargo) + officersHolds(place + 1);
    // Multiplies in 64 bits before it divides: 50 * 3 * 115 / 100 gives 172.
    return std::int64_t(ship->getCarryResource()) * num * (100 + more) / 100;
}
