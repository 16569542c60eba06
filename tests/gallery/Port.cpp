/*
 * Fills gallery pages with port and island scenes and the screens opened from them, in various
 * player states. Each page pairs a title with a function that takes the stage. That function hands
 * the work to asPlayer or asAdmiral, and the inner callback then changes the state in
 * Global::player where needed and adds a scene to the given node or opens a screen. State is set
 * before the scene is created or the screen opened, so the view is built from the changed player.
 */
#include "common/PortSite.h"
#include "gallery/GamePage.h"

#include "client/ClientHelpers.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/shop/PropHandler.h"
#include "sample/Factories.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"
#include "scene/building/BuildingConvertScene.h"
#include "scene/port/IslandScene.h"
#include "scene/port/PortScene.h"
#include "scene/port/ProsperousScene.h"

using namespace engine;

namespace {

// The page number is captured by value in both lambdas because they run after this function has
// returned. It travels to the screen as an Integer object, and the local reference keeps that
// object alive during the openScreen call.
std::function<void(Layer&)> islandState(int page)
{
    return [page](Layer& stage) {
        asPlayer(stage, [page](Node&) {
            auto which = make<Integer>(page);
            openScreen("IslandStateScene", which.get());
        });
    };
}

// The scene class is a template argument, so one helper serves both PortScene and IslandScene. The
// weather number goes to asPlayer as its last argument and the scene itself is not told of it
// here.
template <class View> std::function<void(Layer&)> home(int weather)
{
    return [weather](Layer& stage) {
        asPlayer(
            stage, [](Node& page) { page.addChild(View::create()); }, weather);
    };
}

// Shows the port of a player of this level: the higher the level, the more kinds of ships it has
template <class View> std::function<void(Layer&)> homeAtLevel(int level)
{
    return [level](Layer& stage) {
        asPlayer(stage, [level](Node& page) {
            constexpr int firstShip = 10001;
            Island& island = *Global::player->getIsland();
            // Player and command centre get the same level, and both are set before the view is
            // created.
            Global::player->setLevel(level);
            island.getBuildingByIndex(PortSite::commandCentre)->setLevel(level);
            // The product is taken before the division, so the integer result keeps its steps:
            // level 1 gives 39 / 30 = 1 kind, level 10 gives 13 and level 30 gives 39. The amounts
            // grow with the kind, from 10 of the first to 390 of the last at level 30.
            for (int kind = 0; kind < 39 * level / 30; ++kind)
                island.addTroop(firstShip + kind, 10 * (kind + 1));
            auto view = View::create();
            page.addChild(view);
            // The cast gives null when View is IslandScene, so the scales are set for a port
            // alone. As in the other port pages, this comes after the port has been added to its
            // parent.
            if (auto* port = as<PortScene>(view))
                port->setPortSceneMinScales();
        });
    };
}

Page port("Port", home<PortScene>(0));
Page portOfBeginner("Port at level 1", homeAtLevel<PortScene>(1));
Page portOfOfficer("Port at level 10", homeAtLevel<PortScene>(10));
Page portOfAdmiral("Port at level 30", homeAtLevel<PortScene>(30));
Page islandOfAdmiral("Island at level 30", homeAtLevel<IslandScene>(30));
Page rainyPort("Port in rain", home<PortScene>(1));
Page snowyPort("Port in snow", home<PortScene>(2));
Page rainyIsland("Island in rain", home<IslandScene>(1));
Page snowyIsland("Island in snow", home<IslandScene>(2));
Page harbour("Port from afar", [](Layer& stage) {
    asPlayer(stage, [](Node& page) {
        auto port = PortScene::create();
        page.addChild(port);
        port->setPortSceneMinScales();
    });
});
Page smokingPort("Port with a workshop", [](Layer& stage) {
    asAdmiral(stage, [](Node& page) {
        auto port = PortScene::create();
        page.addChild(port);
        port->setPortSceneMinScales();
    });
});
Page island("Island", home<IslandScene>(0));
// Both challenge values are set on the player before PortScene is created.
Page champion("Port with a champion", [](Layer& stage) {
    asPlayer(stage, [](Node& page) {
        Global::player->setChallenge_noname("Commodore Whitewater");
        Global::player->setCLG_StartAction(true);
        page.addChild(PortScene::create());
    });
});
Page tour("Port tour", [](Layer& stage) {
    asPlayer(stage, [](Node& page) {
        auto port = PortScene::create();
        page.addChild(port);
        port->createAerialViewAni();
    });
});
Page stocks("Island state stocks", islandState(0));
Page boosts("Island state boosts", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        for (int sid : { 1, 2011, 3, 2031 }) { // 2031 is the damage that a spy has done
            Ref<Service> service = ServiceFactory::instance()->create<Service>(sid);
            // The end times lie in the future and differ by sid: service 1 ends in 4001 seconds,
            // service 2011 in 6011.
            service->setEndTime(client::currentTimeSeconds() + 4000 + sid);
            Global::player->getServiceArray().push_back(service);
        }
        // The adjustment is reset after the loop, when the four services are already in the
        // player's array.
        Global::player->resetAdjustment();
        auto stocks = make<Integer>(0);
        openScreen("IslandStateScene", stocks.get());
    });
});
Page crates("Island state crates", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        constexpr int crateOfGold = 1501;
        // The purchase is made before the screen opens on page 0, the one that the stocks page
        // shows too.
        make<PropHandler>(crateOfGold)->buyProp();
        auto stocks = make<Integer>(0);
        openScreen("IslandStateScene", stocks.get());
    });
});
Page support("Island state support", islandState(1));
Page buildings("Island state buildings", islandState(2));
Page prosperity("Prosperity", [](Layer& stage) { asPlayer(stage, [](Node& page) { page.addChild(ProsperousScene::create()); }); });
Page laboratory("Laboratory", [](Layer& stage) { asAdmiral(stage, [](Node&) { openScreen("LabSkillScene"); }); });
Page conversion("Conversion", [](Layer& stage) { asPlayer(stage, [](Node&) { BuildingConvertScene::openFor(15); }); });

} // namespace
