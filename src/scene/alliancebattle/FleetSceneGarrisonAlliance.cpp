/*
 * Shows the garrison of an island that the player's alliance holds, and lets members fill it up,
 * withdraw it or switch automatic filling. open first asks for the garrison, and the screen is
 * built when the answer arrives; later answers only redraw it. Requests from open, the fill
 * button, the switch and change go through ask, which sets m_isAsking until answered is called.
 * Whether m_root is set tells answered which of the two cases it has.
 */
#include "scene/alliancebattle/FleetSceneGarrisonAlliance.h"

#include "classLoad/ClassLoader.h"
#include "dialogs/OnTop.h"
#include "dialogs/PromptDialogLayer.h"
#include "game/alliance/Alliance.h"
#include "game/alliancebattle/AllianceFightHandler.h"
#include "game/core/Tell.h"
#include "game/fleet/FleetChoicer.h"
#include "game/login/LoginHandle.h"
#include "scene/EndScreen.h"
#include "scene/fleet/FleetSlots.h"

using namespace engine;

namespace {

Delegating<FleetSceneGarrisonAlliance> fleetSceneGarrisonAlliance("FleetSceneGarrisonAlliance");

bool isHeld(int island)
{
    // IsAttacked gives an object, not a yes or no: its sid must be that of the island asked for.
    // Without a fight or such an object, the island doesn't count as held.
    const AllianceFight* fight = AllianceFight::own();
    return fight && fight->IsAttacked() && fight->IsAttacked()->sid == island;
}

} // namespace

void FleetSceneGarrisonAlliance::open(Object* island)
{
    auto* sid = as<Integer>(island);
    if (!sid || !isHeld(sid->value))
        return;
    // Remembers the island until the answer comes, since init gets it only then.
    m_wanted = sid->value;
    ask([](AllianceFightHandler& handler) { handler.askForGarrison(); });
}

bool FleetSceneGarrisonAlliance::init(int island)
{
    if (!StrongholdFleet::init(island, "GarrisonFleet", "stronghold_garrison_des", GarrisonButtons))
        return false;
    m_autoFull = createControlSwitch(Global::translate("yes"), Global::translate("no"), { this, &FleetSceneGarrisonAlliance::sendAuto });
    m_autoFull->setScale(0.8f);
    m_autoFull->setAnchorPoint(0.5f, 0.5f);
    m_autoFull->setPosition(0, -14);
    m_root->getChildByTag(autoFullPanel)->addChild(m_autoFull);
    // Comes last because flush sets the switch created above.
    flush();
    return true;
}

void FleetSceneGarrisonAlliance::ask(void (*question)(AllianceFightHandler& handler))
{
    auto handler = make<AllianceFightHandler>();
    // The reference keeps this screen alive until the answer, even before it has been shown.
    handler->setAnswered([held = Ref<FleetSceneGarrisonAlliance>(this)](bool isDone) { held->answered(isDone); });
    // Set before the question goes out, so that an answer can't be overtaken by this line and
    // leave the flag standing.
    m_isAsking = true;
    question(*handler);
}

void FleetSceneGarrisonAlliance::answered(bool isDone)
{
    m_isAsking = false;
    if (m_root)
        flush(); // if the server refuses, the switch turns back
    else if (isDone && m_asker.isThere() && isHeld(m_wanted) && init(m_wanted))
        slideIn(zOnTop());
}

void FleetSceneGarrisonAlliance::flush()
{
    StrongholdFleet::flush();
    const AllianceFight* fight = AllianceFight::own();
    if (!fight)
        return;
    // The switch follows the stored state, not the player's last tap.
    m_autoFull->setOn(fight->getIsAutoFull(), true);
    FleetPreset garrison = FleetChoicer::presetOf(fight->getGarrison());
    for (int tag = FleetChoicer::firstTag; tag <= FleetChoicer::lastTag; ++tag) {
        auto fleet = garrison.find(tag);
        FleetSlots::showFleet(*places()->getChildByTag(tag), fleet == garrison.end() ? nullptr : fleet->second.get(), false);
    }
}

MenuItem::Handler FleetSceneGarrisonAlliance::onResolveCCBCCMenuItemSelector(std::string_view name)
{
    return handlerNamed(name,
        { { "close", [this](Object*) { close(); } },
            { "fillUp", [this](Object*) { ask([](AllianceFightHandler& handler) { handler.fillUp(); }); } },
            { "withdraw", [this](Object*) { withdraw(); } } });
}

void FleetSceneGarrisonAlliance::sendAuto()
{
    const AllianceFight* fight = AllianceFight::own();
    // Nothing is sent if the switch already agrees with the stored state, as it does after flush
    // has set it.
    if (!fight || m_autoFull->isOn() == fight->getIsAutoFull())
        return;
    // Ordinary members may not change this, so their tap is undone before the message appears.
    if (Alliance::own()->getOwnMilitaryRank() == MemberInfo::Ordinary) {
        m_autoFull->setOn(fight->getIsAutoFull(), true);
        return showDialog("not master");
    }
    // ask takes a plain function pointer, so the lambda can't capture the switch. Reversing the
    // stored state gives the same value, since the two differ here: if it is off, the switch is
    // on, and true is sent.
    ask([](AllianceFightHandler& handler) { handler.setAutoFull(!AllianceFight::own()->getIsAutoFull()); });
}

void FleetSceneGarrisonAlliance::withdraw()
{
    // Order and island are copied, so the answer to the dialog doesn't depend on this screen still
    // being there.
    auto sure = [order = lastOrder(), island = getIsland()](Object*) { order->withdraw(island); };
    PromptDialogLayer::create(
        {}, Global::translate("If_certain_information"), { Global::translate("buyQueueOK"), sure }, { Global::translate("buyQueueCancel") })
        ->show();
}

// Asks for the garrison again when its ships have changed. Closes if the island is lost, and tells so.
void FleetSceneGarrisonAlliance::change(Object* source, int code)
{
    StrongholdFleet::change(source, code);
    if (code == LoginHandle::eventPlayerReplaced)
        m_isAsking = false; // the question was sent before the new login, so no answer comes
    else if (code != AllianceFight::eventShips)
        return;
    // One question at a time is enough, and a closing screen needs none.
    if (m_isAsking || isClosing())
        return;
    if (isHeld(getIsland()))
        return ask([](AllianceFightHandler& handler) { handler.askForGarrison(true); });
    toast("stronghold_lost");
    endScreen(*this, nullptr);
}
