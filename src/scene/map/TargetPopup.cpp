/*
 * Leads from a target to the choice of a fleet, and follows events about the target's cell to
 * close the popup or refresh its state.
 */
#include "scene/map/TargetPopup.h"

#include "dialogs/PromptDialogLayer.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/port/IslandPushes.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/map/WorldScene.h"

void TargetPopup::sendFleet()
{
    // With a limit of 3, two fleets out go straight on, while three bring up the question first.
    if (Global::player->getIsland()->getCurrentActionFleetNum(Global::player.get()) < Global::player->getActionFleetNum())
        return sureAttack();
    PromptDialogLayer::ask(Global::translate("city_info_fleetLimit"), "confirm", { this, &TargetPopup::sureAttack });
}

void TargetPopup::openFleetSetting(const char* screen)
{
    // Comes before closing, while this popup surely still holds the target.
    openScreen(screen, m_target.get());
    close();
}

void TargetPopup::changeI(engine::Object*, int code, int value)
{
    // The check for closing prevents a second message while the popup is on its way out.
    if (code != WorldScene::eventCellLeft || !m_target || value != m_target->getIndex() || isClosing())
        return;
    toast("map_target_gone");
    close();
}

void TargetPopup::changeII(engine::Object*, int code, int cell, int state)
{
    if (code != IslandPushes::eventProtection || !m_target || cell != m_target->getIndex())
        return;
    // Stored first, so that showState finds the new state in the target.
    m_target->setState(state);
    showState();
}
