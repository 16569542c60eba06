#include "gallery/GamePage.h"

#include "scene/fleet/DefenceFleetSetting.h"

#include "engine/scene/Director.h"
#include "game/core/Openable.h"
#include "game/map/TargetInfo.h"

using namespace engine;

namespace {

template <FleetSetting::Page page> void open(Node& stage) { stage.addChild(DefenceFleetSetting::create<page>(nullptr)); }

Page defence("Fleet defence", [](Layer& stage) { asPlayer(stage, open<FleetSetting::FleetPage>); });
Page underWay("Fleets under way", [](Layer& stage) { asPlayer(stage, open<FleetSetting::DispatchTab>); });
Page repairs("Fleet repairs", [](Layer& stage) { asPlayer(stage, open<FleetSetting::RepairTab>); });
Page attack("Fleet attack", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        auto target = make<TargetInfo>();
        target->setIndex(214 * 600 + 339);
        target->setType(1);
        openScreen("AEFFleetSetting", target.get());
    });
});

} // namespace
