#include "scene/fleet/DefenceFleetSetting.h"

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
    constexpr int refillsItself = 0; // the option by which the defence takes new ships for those it has lost
    const bool isRefilled = Global::player->getIsland()->optCheck(refillsItself);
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
