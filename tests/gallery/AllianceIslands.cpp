// What alliances fight for, and with what.

#include "gallery/GamePage.h"

#include "game/alliancebattle/AllianceFightHandler.h"
#include "game/core/Openable.h"
#include "scene/alliancebattle/AllianceDonateTotalScene.h"
#include "scene/alliancebattle/AllianceFightReportBorder.h"
#include "scene/alliancebattle/AllianceFightShipsScene.h"

using namespace engine;

namespace {

void order()
{
    for (int sid : { 10001, 10009, 10019, 10029, 10039 })
        make<AllianceFightHandler>()->donate(sid, 20);
    make<AllianceFightHandler>()->produce(AllianceFight::Refit, 10002, 20);
}

Page chart("Alliance's islands", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("AllianceFightScene"); }); });
Page working("Alliance's islands at work", [](Layer& stage) {
    asAdmiral(stage, [](Node&) {
        order();
        openScreen("AllianceFightScene");
    });
});
Page reports("Reports of islands", [](Layer& stage) { asAdmiral(stage, [](Node&) { AllianceFightReportBorder::create()->slideIn(); }); });
Page ships("Alliance's ships", [](Layer& stage) { asAdmiral(stage, [](Node&) { AllianceFightShipsScene::create()->slideIn(); }); });
Page given("Ships given by a member",
    [](Layer& stage) { asAdmiral(stage, [](Node&) { AllianceDonateTotalScene::create("Admiral Practice")->show(); }); });
Page refit("Alliance's refit yard", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("AllianceRefitBuilding"); }); });
Page flagships("Alliance's flagship yard", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("AllianceAdvanceBuilding"); }); });
Page busyYard("Alliance's refit yard at work", [](Layer& stage) {
    asAdmiral(stage, [](Node&) {
        order();
        openScreen("AllianceRefitBuilding");
    });
});

} // namespace
