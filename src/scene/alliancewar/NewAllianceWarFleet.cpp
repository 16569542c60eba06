/*
 * Fits the general fleet screen to enrolling in the alliances' war. Saving leads to `confirm`,
 * which asks the player and sends the fleets once he agrees. `change` then closes the screen.
 */
#include "scene/alliancewar/NewAllianceWarFleet.h"

#include "dialogs/PromptDialogLayer.h"
#include "game/alliance/AllianceMembership.h"
#include "game/alliancewar/NewAllianceWarHandle.h"
#include "game/alliancewar/NewAllianceWarManager.h"

using namespace engine;

namespace {

void confirm(const FleetPreset& fleets)
{
    // Copies the preset, because the answer comes after `confirm` has returned.
    auto send = [fleets](Object*) { make<NewAllianceWarHandle>()->enrollPlayer(fleets); };
    PromptDialogLayer::ask(Global::translate("allianceWar_fleetSetting_des"), "allianceWarApply", send);
}

} // namespace

bool NewAllianceWarFleet::init()
{
    return ServerWarFleet::init({ .title = Global::translate("alliance_hegemony"),
        .text = Global::translate("server_fleet_set_information"),
        .saved = [] { return FleetPreset(); },
        .save = confirm,
        .look = { .saveKey = "defenceGo" } });
}

void NewAllianceWarFleet::change(Object*, int code)
{
    const NewAllianceWarManager& war = NewAllianceWarManager::getInstance();
    // Any stage after Enrolment counts as over, even if the player hasn't enrolled. A lost
    // alliance closes the screen whatever the stage.
    bool isOver = war.getPlayerEnrollStage() || war.getNewAllianceWarStage() > NewAllianceWarManager::Enrolment;
    if (AllianceMembership::hasEnded(code) || (code == NewAllianceWarManager::eventChanged && isOver))
        close();
}
