#include "scene/fleet/NoShips.h"

#include "game/core/Global.h"
#include "scene/PromptDialogLayer.h"
#include "scene/task/GatedWays.h"

using namespace engine;

void tellNoShips()
{
    PromptDialogLayer::create({}, Global::translate("haveNoFleet"),
        { Global::translate("row_shipyard"), [](Object*) { open(GatedWay::Shipyard); } }, { Global::translate("cancel") })
        ->show();
}
