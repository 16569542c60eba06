/*
 * Adds up the ships of one kind in the player's own fleets at sea and joins the sum to the number
 * at the island; the part about the sea is left out when it is 0.
 */
#include "game/fleet/OwnedShips.h"

#include "game/core/Global.h"
#include "sample/island/AttackEvent.h"
#include "sample/island/Fleet.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"

std::string ownedShips(int sid)
{
    Island& island = *Global::player->getIsland();
    int atSea = 0;
    for (const engine::Ref<AttackEvent>& event : island.getActionFleet())
        if (event->isOf(*Global::player))
            for (const engine::Ref<Fleet>& fleet : event->getFleets())
                atSea += fleet->getSid() == sid ? fleet->getNum() : 0;
    std::string text = Global::translate("currentNum") + std::to_string(island.getFleetNumBySid(sid));
    return atSea > 0 ? text + " " + Global::translate("shipsAtSea", atSea) : text;
}
