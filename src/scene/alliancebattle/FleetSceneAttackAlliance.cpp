/*
 * Lets the player choose a fleet and sends it against an island. open remembers the island's
 * holder and sets up the slots, the layout's buttons fill or change the choice, and go checks
 * holder and fleet before it gives the order to attack.
 */
#include "scene/alliancebattle/FleetSceneAttackAlliance.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/OnTop.h"
#include "game/alliancebattle/AllianceFightHandler.h"
#include "game/alliancebattle/AllianceFleetChoicer.h"
#include "game/core/Tell.h"

using namespace engine;

namespace {

Delegating<FleetSceneAttackAlliance> fleetSceneAttackAlliance("FleetSceneAttackAlliance");

}

void FleetSceneAttackAlliance::open(Object* island)
{
    auto* sid = as<Integer>(island);
    if (!sid || !init(sid->value, "goFighting", "stronghold_attack_des", AttackButtons))
        return;
    m_holder = holderOf(getIsland());
    // flush uses the slots, so they must be created before it is called.
    m_slots = FleetSlots::create(places(), std::make_shared<AllianceFleetChoicer>());
    m_root->addChild(m_slots);
    flush();
    slideIn(zOnTop());
}

// Other members may have sent out ships that the player has chosen, so the choice is checked anew.
void FleetSceneAttackAlliance::flush()
{
    StrongholdFleet::flush();
    // The choice is brought up to date first, so that flushFleetNode draws the corrected one.
    m_slots->choicer().flashTroopCache();
    m_slots->flushFleetNode();
}

MenuItem::Handler FleetSceneAttackAlliance::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", [this](Object*) { close(); } }, { "autoDeploy", [this](Object*) { m_slots->autoDeploy(false); } },
            { "quickReset", [this](Object*) { m_slots->openPresets(); } }, { "go", [this](Object*) { go(); } } });
}

void FleetSceneAttackAlliance::go()
{
    // The holder may have changed while the player was choosing. In that case, or with no ships
    // chosen, no order is sent.
    if (tellNewHolder(getIsland(), m_holder))
        return;
    if (m_slots->choicer().count() == 0)
        return showDialog("needFleet");
    lastOrder()->attack(getIsland(), m_slots->choicer());
}
