#include "scene/fleet/NoShips.h"

#include "game/core/Global.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/PromptDialogLayer.h"
#include "scene/task/GatedWays.h"

using namespace engine;

namespace {

std::string withBusyOnes(const char* key)
{
    Island& island = *Global::player->getIsland();
    std::string text = Global::translate(key);
    if (!island.getDamageShipList().empty())
        text += " " + Global::translate("ships_to_repair");
    if (island.getCurrentActionFleetNum(Global::player.get()) > 0)
        text += " " + Global::translate("ships_at_sea");
    return text;
}

} // namespace

std::string noShipsText() { return withBusyOnes("haveNoFleet") + " " + Global::translate("ships_to_build"); }
std::string fewShipsText() { return withBusyOnes("cannot_be_used_successfully"); }

void tellNoShips()
{
    PromptDialogLayer::ask(noShipsText(), "row_shipyard", [](Object*) { open(GatedWay::Shipyard); });
}
