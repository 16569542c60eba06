// Pages about the islands that alliances fight for, and about the ships that they fight with.

#include "gallery/GamePage.h"

#include "engine/base/Values.h"
#include "game/alliancebattle/AllianceFightHandler.h"
#include "game/alliancebattle/AllianceFleetChoicer.h"
#include "game/core/Openable.h"
#include "scene/alliancebattle/AllianceDonateTotalScene.h"
#include "scene/alliancebattle/AllianceFightReportBorder.h"
#include "scene/alliancebattle/AllianceFightShipsScene.h"

using namespace engine;

namespace {

// Puts the alliance to work: it gives 20 of each of five kinds of ship and then starts a refit of
// 20. Every order has a handler of its own, and this function returns without waiting for an
// answer.
void order()
{
    for (int sid : { 10001, 10009, 10019, 10029, 10039 })
        make<AllianceFightHandler>()->donate(sid, 20);
    make<AllianceFightHandler>()->produce(AllianceFight::Refit, 10002, 20);
}

Page chart("Alliance's islands", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("AllianceFightScene"); }); });
Page working("Alliance's islands at work", [](Layer& stage) {
    asAdmiral(stage, [](Node&) {
        // The orders go out before the screen opens, so that it has work in progress to show.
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
// giveShips() leads to the attack screen for the first island, while takeIsland() attacks the
// second and then opens its garrison.
constexpr int anvilRock = 15001, free = 15006;

// Calls next once the order is answered. The result is ignored, so the chain goes on after a
// refusal too. It must be called before the order is sent, or an early answer would find no
// callback.
void after(const Ref<AllianceFightHandler>& order, void (*next)())
{
    order->setAnswered([next](bool) { next(); });
}

// Sends the orders and one more gift of a single ship, whose answer starts next. This counts on
// answers coming in the order of the requests: when the last one arrives, the earlier gifts have
// been dealt with.
void giveShips(void (*next)())
{
    order();
    auto last = make<AllianceFightHandler>();
    after(last, next);
    last->donate(10001, 1);
}

// Takes an island, and opens its garrison when the next order is answered: the server tells the attack's effects between its
// answers to the attack and to that order.
void takeIsland()
{
    AllianceFleetChoicer fleet;
    // The troop cache comes first and maxFire() second, because attack() takes the fleet as these
    // two calls leave it.
    fleet.flashTroopCache();
    fleet.maxFire(false);
    make<AllianceFightHandler>()->attack(free, fleet);
    auto next = make<AllianceFightHandler>();
    // after() takes a plain function pointer, so this lambda may capture nothing; the island's id
    // is a constant of the namespace and needs no capture.
    after(next, [] { openScreen("FleetSceneGarrisonAlliance", make<Integer>(free).get()); });
    next->donate(10001, 1);
}

Page attack("Attack on an alliance's island", [](Layer& stage) {
    asAdmiral(stage, [](Node&) { giveShips([] { openScreen("FleetSceneAttackAlliance", make<Integer>(anvilRock).get()); }); });
});
// The steps hang on answers: the last gift's answer calls takeIsland(), and the answer to the
// order behind the attack opens the garrison.
Page garrison("Garrison of an alliance's island", [](Layer& stage) { asAdmiral(stage, [](Node&) { giveShips(takeIsland); }); });
Page scouted("Scouted island of an alliance",
    [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("FleetInfoBorderAlliance", make<Integer>(15002).get()); }); });

} // namespace
