/*
 * Counts the player's ships by sid, separately for those at home, in the defence, damaged and
 * under way. countShips() does the adding for each of them.
 */
#include "stage/Belongings.h"

#include "sample/island/AttackEvent.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"

static void countShips(Belongings& all, const std::string& where, const auto& ships)
{
    // Adds instead of setting, since a sid can turn up again. On two voyages with 5 and 7 ships of
    // a sid, "ship under way" for it gives 12, and only the ends are kept by voyage.
    for (const auto& ship : ships)
        all[where + std::to_string(ship->getSid())] += ship->getNum();
}

static Owned ships([](Player& player, Belongings& all) {
    Island& island = *player.getIsland();
    countShips(all, "ship at home ", island.getTroopsArray());
    countShips(all, "ship in the defence ", island.getDefenceFleet());
    countShips(all, "damaged ship ", island.getDamageShipList());
    for (const auto& voyage : island.getActionFleet()) {
        countShips(all, "ship under way ", voyage->getFleets());
        all["voyage " + std::to_string(voyage->getId()) + " ends"] = voyage->getEndTime();
    }
});
