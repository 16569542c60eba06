#include "gallery/GamePage.h"

#include "scene/ship/EquipmentPromptBorder.h"
#include "scene/ship/FleetEquipmentScene.h"

using namespace engine;

namespace {

std::function<void(Layer&)> workshop(int page)
{
    return [page](Layer& stage) { asAdmiral(stage, [page](Node&) { openScreen("FleetEquipmentScene", make<Integer>(page).get()); }); };
}

Page stores("Equipment stores", workshop(1));
Page toolboxes("Equipment toolboxes", workshop(FleetEquipmentScene::expPropStore));
Page materials("Equipment materials", workshop(FleetEquipmentScene::expPropPage));
// Before spoils of so many things
std::function<void(Layer&)> warning(int things)
{
    return [things](Layer& stage) {
        asAdmiral(stage, [things](Node&) { EquipmentPromptBorder::checkRoom(things, "RankScene_attack", [] {}); });
    };
}

Page full("Equipment without room", warning(1000));
Page fullOfToolboxes("Equipment without room for toolboxes", warning(30));

} // namespace
