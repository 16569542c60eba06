/*
 * Builds the texts and prompts for a player who has no ships free, or too few. Both texts start in
 * withBusyOnes, which adds a sentence for damaged ships and one for ships at sea when there are
 * such. tellNoShips then offers one way out: the list of fleets to call home, or else the
 * shipyard.
 */
#include "scene/fleet/NoShips.h"

#include "dialogs/PromptDialogLayer.h"
#include "game/core/Global.h"
#include "sample/island/AttackEvent.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/fleet/DefenceFleetSetting.h"
#include "scene/task/GatedWays.h"

#include <algorithm>

using namespace engine;

namespace {

bool areFleetsAtSea() { return Global::player->getIsland()->getCurrentActionFleetNum(Global::player.get()) > 0; }

// Whether a fleet has arrived somewhere; fleets that still sail can't be called home.
bool canCallHome()
{
    // One own event of type Stay is enough. While all his fleets still sail, the text can name
    // ships at sea although the button leads to the shipyard.
    return std::ranges::any_of(Global::player->getIsland()->getActionFleet(),
        [](const Ref<AttackEvent>& event) { return event->getType() == PlayerEvent::Stay && event->isOf(*Global::player); });
}

std::string withBusyOnes(const char* key)
{
    std::string text = Global::translate(key);
    if (!Global::player->getIsland()->getDamageShipList().empty())
        text += " " + Global::translate("ships_to_repair");
    if (areFleetsAtSea())
        text += " " + Global::translate("ships_at_sea");
    return text;
}

} // namespace

std::string noShipsText() { return withBusyOnes("haveNoFleet") + " " + Global::translate("ships_to_build"); }
std::string fewShipsText() { return withBusyOnes("cannot_be_used_successfully"); }

void tellNoShips()
{
    if (canCallHome())
        PromptDialogLayer::ask(
            noShipsText(), "dispatchCard", [](Object*) { createNode<DefenceFleetSetting>()->show(FleetSetting::DispatchTab); });
    else
        PromptDialogLayer::ask(noShipsText(), "row_shipyard", [](Object*) { open(GatedWay::Shipyard); });
}
