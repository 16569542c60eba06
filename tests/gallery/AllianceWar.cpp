// The pages of this file show what an alliance collects and builds for its wars.

#include "gallery/GamePage.h"

#include "engine/base/Values.h"
#include "game/core/Openable.h"
#include "scene/alliancewar/WarBuildingPanel.h"

using namespace engine;

namespace {

// The number is a template argument, so each instance is a plain function that fits a Page, and
// the inner lambda can use the number without a capture. The Integer lives only until the
// statement ends.
template <int page> void openMaterials(Layer& stage)
{
    asAdmiral(stage, [](Node&) { openScreen("AllianceMaterialCollectionScene", make<Integer>(page).get()); });
}

Page donations("Alliance's material", openMaterials<0>);
Page donors("Alliance's material: donors", openMaterials<1>);
Page shop("Alliance's shop", openMaterials<2>);
Page technology(
    "Alliance's war technology", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("AllianceWarTechnologyScene"); }); });
Page building("Alliance's war building", [](Layer& stage) {
    // As a constexpr value, it can be used in the lambda below without being captured.
    constexpr int gunSchool = 1;
    asAdmiral(stage, [](Node&) { WarBuildingPanel::create(gunSchool)->show(); });
});

} // namespace
