/*
 * Adds the convoy's daily limits and its own way of sending to the general fleet screen. A tap on
 * the send button leads through a question to m_send, and the screen closes later, when change()
 * hears that the convoy is under way.
 */
#include "scene/fleet/EscortFightSetting.h"

#include "dialogs/PromptDialogLayer.h"
#include "game/campaign/StorySceneRules.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"
#include "game/escort/ChargeDartDataManager.h"
#include "game/escort/ChargeDartHandler.h"
#include "game/login/LoginHandle.h"

using namespace engine;

bool EscortFightSetting::init(Kind kind, const Send& send, int price)
{
    // Set before the base init(), which calls sendKey(), and before countLeft(), as both depend on
    // the kind.
    m_kind = kind;
    m_send = send;
    m_left = countLeft();
    if (!FleetSetting::init())
        return false;
    setDescription(price > 0 ? Global::translate("escort_defence_description_high", price)
                             : Global::translate(kind == Plunder ? "escort_attack_description" : "escort_defence_description"));
    if (StorySceneRules::isInStoryScene) {
        choicer().fillFrom(StorySceneRules::fleetDeploy);
        // fillFrom() is called on the choicer, so the slots have to be redrawn from it.
        slots().flushFleetNode();
    }
    return true;
}

int EscortFightSetting::countLeft() const
{
    const ChargeDartDataManager& convoys = ChargeDartDataManager::instance();
    return m_kind == Plunder ? convoys.getPlundersLeft() : convoys.getEscortsLeft();
}

void EscortFightSetting::go()
{
    // The fleets are read when the question is answered, not when it is asked.
    PromptDialogLayer::askIfAstray(
        Global::translate("escort_sure"), sendKey(), { this, [this](Object*) { m_send(choicer().getFleets()); } });
}

void EscortFightSetting::change(Object* source, int code)
{
    if (code == ChargeDartHandler::eventUnderWay)
        return close();
    if (code == LoginHandle::eventPlayerReplaced && countLeft() < m_left) // the fleets have set out, but the answer got lost
        return fire(ChargeDartHandler::eventUnderWay);
    FleetSetting::change(source, code);
}
