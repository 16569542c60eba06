#include "gallery/GamePage.h"

#include "game/core/Global.h"
#include "sample/role/Player.h"
#include "scene/ship/FleetEquipmentScene.h"

using namespace engine;

namespace {

Page workshop("Equipment workshop", [](Layer& stage) {
    asPlayer(stage, [](Node& page) {
        Global::player->setLevel(35);
        page.addChild(FleetEquipmentScene::create());
    });
});

} // namespace
