/*
 * Opens the equipment screen at different pages, and the check for room with a large count.
 */
#include "gallery/GamePage.h"

#include "scene/ship/EquipmentPromptBorder.h"
#include "scene/ship/FleetEquipmentScene.h"

using namespace engine;

namespace {

std::function<void(Layer&)> workshop(int page)
{
    // The page number is copied into both functions, since they run after workshop has returned,
    // the inner one not before the login.
    return [page](Layer& stage) { asAdmiral(stage, [page](Node&) { openScreen("FleetEquipmentScene", make<Integer>(page).get()); }); };
}

Page stores("Equipment stores", workshop(1));
Page toolboxes("Equipment toolboxes", workshop(FleetEquipmentScene::expPropStore));
Page materials("Equipment materials", workshop(FleetEquipmentScene::expPropPage));
Page full("Equipment without room",
    [](Layer& stage) { asAdmiral(stage, [](Node&) { EquipmentPromptBorder::checkRoom(1000, "RankScene_attack", [] {}); }); });

} // namespace
