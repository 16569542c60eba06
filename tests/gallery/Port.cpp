#include "gallery/GamePage.h"

#include "game/core/Openable.h"
#include "sample/role/Player.h"
#include "scene/building/BuildingConvertScene.h"
#include "scene/port/IslandScene.h"
#include "scene/port/PortScene.h"
#include "scene/port/ProsperousScene.h"

using namespace engine;

namespace {

std::function<void(Layer&)> islandState(int page)
{
    return [page](Layer& stage) {
        asPlayer(stage, [page](Node&) {
            auto which = make<Integer>(page);
            openScreen("IslandStateScene", which.get());
        });
    };
}

Page port("Port", [](Layer& stage) { asPlayer(stage, [](Node& page) { page.addChild(PortScene::create()); }); });
Page harbour("Port from afar", [](Layer& stage) {
    asPlayer(stage, [](Node& page) {
        auto port = PortScene::create();
        page.addChild(port);
        port->setPortSceneMinScales();
    });
});
Page island("Island", [](Layer& stage) { asPlayer(stage, [](Node& page) { page.addChild(IslandScene::create()); }); });
Page stocks("Island state stocks", islandState(0));
Page support("Island state support", islandState(1));
Page buildings("Island state buildings", islandState(2));
Page prosperity("Prosperity", [](Layer& stage) { asPlayer(stage, [](Node& page) { page.addChild(ProsperousScene::create()); }); });
Page laboratory("Laboratory", [](Layer& stage) { asPlayer(stage, [](Node&) { openScreen("LabSkillScene"); }); });
Page conversion("Conversion", [](Layer& stage) { asPlayer(stage, [](Node&) { BuildingConvertScene::openFor(15); }); });

} // namespace
