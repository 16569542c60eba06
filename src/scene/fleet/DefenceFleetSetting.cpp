#include "scene/fleet/DefenceFleetSetting.h"

#include "common/PlayerOption.h"
#include "game/core/Tell.h"
#include "game/fleet/FleetHandler.h"
#include "sample/island/Island.h"

using namespace engine;

namespace {
FleetPreset saved() { return FleetChoicer::presetOf(Global::player->getIsland()->getDefenceFleet()); }

// Says who fights off attackers: as long as the player has chosen nobody, the server takes his best ships.
std::string defenders()
{
    Island& island = *Global::player->getIsland();
    if (!island.optCheck(PlayerOption::RefillDefence))
        return Global::translate("showDefenceFleetText");
    if (island.getDefenceFleet().empty())
        return Global::translate("defenceFleetNotChosen");
    return Global::translate("showDefenceFleetText") + " " + Global::translate("defenceFleetRefilled");
}
} // namespace

bool DefenceFleetSetting::init()
{
    if (!FleetSetting::init())
        return false;
    setDescription(defenders());
    showSaved();
    return true;
}

void DefenceFleetSetting::go()
{
    if (!isTouched() || isSaved()) // sends nothing that the player hasn't changed, even if his officers can no longer lead all these ships
        queueToast("challenge_setting_no_change");
    else
        make<FleetHandler>()->saveDefence(choicer());
}

void DefenceFleetSetting::fleetChanged()
{
    setDescription(defenders());
    if (isSaved())
        setTouched(false);
    else if (!isTouched())
        showSaved();
}

bool DefenceFleetSetting::isSaved() const { return FleetChoicer::isSame(saved(), choicer().getFleets()); }

void DefenceFleetSetting::showSaved()
{
    choicer().fillFrom(saved());
    slots().flushFleetNode();
}
