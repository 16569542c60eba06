#include "scene/fleet/DefenceFleetSetting.h"

#include "common/PlayerOption.h"
#include "game/core/Tell.h"
#include "game/fleet/FleetHandler.h"
#include "sample/island/Island.h"

using namespace engine;

namespace {
FleetPreset saved() { return FleetChoicer::presetOf(Global::player->getIsland()->getDefenceFleet()); }
} // namespace

bool DefenceFleetSetting::init()
{
    if (!FleetSetting::init())
        return false;
    const bool isRefilled = Global::player->getIsland()->optCheck(PlayerOption::RefillDefence);
    setDescription(Global::translate("showDefenceFleetText") + (isRefilled ? " " + Global::translate("defenceFleetRefilled") : ""));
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
