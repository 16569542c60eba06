/*
 * Asks the server which ships guard an island and shows them in a popup with a button for attack.
 * open only sends the request; the popup is built in action, once the answer has come. It
 * remembers who held the island at that moment, and attack compares this with the present holder
 * before it leads on to the screen where the fleet is made up.
 */
#include "scene/alliancebattle/FleetInfoBorderAlliance.h"

#include "classLoad/ClassLoader.h"
#include "common/Requests.h"
#include "common/ServerPort.h"
#include "dialogs/OnTop.h"
#include "engine/text/Label.h"
#include "game/alliance/AllianceMembership.h"
#include "game/alliancebattle/AllianceFightHandler.h"
#include "game/alliancebattle/Garrison.h"
#include "game/core/Command.h"
#include "game/core/Tell.h"
#include "game/fleet/FleetChoicer.h"
#include "scene/alliancebattle/StrongholdFleet.h"
#include "scene/fleet/FleetSlots.h"
#include "ui/PlaceBehind.h"

using namespace engine;

namespace {

Delegating<FleetInfoBorderAlliance> fleetInfoBorderAlliance("FleetInfoBorderAlliance");

enum Part { Places = 6, Title = 20, StrengthName = 202, Strength }; // nodes of fleetInfoAlliance.ccbi

} // namespace

void FleetInfoBorderAlliance::open(Object* island)
{
    auto* sid = as<Integer>(island);
    if (!sid)
        return;
    // Kept because the answer is handled later, and action and attack both need the island.
    m_island = sid->value;
    access(ServerPort::allianceBattle, command(AllianceBattleRequest::GetGarrison).number16(m_island));
}

void FleetInfoBorderAlliance::action(client::ActionEvent& event)
{
    if (!event.reply())
        return tellFailure(event);
    // While the request was under way, the asker may have gone or the player may have left his
    // alliance. Then the answer is dropped and nothing opens.
    if (!m_asker.isThere() || !Alliance::own() || !init("fleetInfoAlliance.ccbi"))
        return;
    m_holder = StrongholdFleet::holderOf(m_island);
    showContent(*event.reply());
    show(zOnTop());
}

void FleetInfoBorderAlliance::showContent(client::IoBuffer& reply)
{
    Garrison garrison;
    garrison.bytesRead(&reply);
    setText(Title, Global::translate("The ship information"));
    auto* strength = part<Label>({ Strength });
    strength->setString(StrongholdFleet::tellStrength(garrison.fightBuffer));
    placeBehind(*strength, *part({ StrengthName }));
    FleetPreset fleets = FleetChoicer::presetOf(garrison.fleets);
    // Goes through all the places, not just the fleets found, so that a place without a fleet is
    // drawn too, with a null fleet.
    for (int tag = FleetChoicer::firstTag; tag <= FleetChoicer::lastTag; ++tag) {
        auto fleet = fleets.find(tag);
        FleetSlots::showFleet(*part({ Places, tag }), fleet == fleets.end() ? nullptr : fleet->second.get(), false);
    }
}

MenuItem::Handler FleetInfoBorderAlliance::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name, { { "close", [this](Object*) { close(); } }, { "attack", [this](Object*) { attack(); } } });
}

void FleetInfoBorderAlliance::attack()
{
    const AllianceFight* fight = AllianceFight::own();
    if (!fight)
        return;
    // whyNoAttack gives the key of a message, or null if an attack is possible.
    if (const char* reason = fight->whyNoAttack())
        return showDialog(reason);
    // If the island has changed hands, the ships shown here are out of date, so the attack stops.
    if (StrongholdFleet::tellNewHolder(m_island, m_holder))
        return;
    // The island is copied into the function because it runs after this screen has closed.
    closeThen([island = m_island] { openScreen("FleetSceneAttackAlliance", make<Integer>(island).get()); });
}

void FleetInfoBorderAlliance::change(Object*, int code)
{
    if (AllianceMembership::hasEnded(code))
        close();
}
