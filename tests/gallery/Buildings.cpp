/*
 * Registers pages that open the screens of buildings. Most are made by one helper, which turns a
 * screen's name, a site and a type into a function that builds a BuildingSite and passes it to
 * openScreen. The page of the spied mine is written out, because it has to change the player
 * first.
 */
#include "gallery/GamePage.h"

#include "client/ClientHelpers.h"
#include "game/building/BuildingSite.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "sample/Factories.h"
#include "sample/building/Building.h"
#include "sample/role/Player.h"
#include "sample/service/Service.h"

using namespace engine;

namespace {

// Everything is captured by value, because the function runs long after this call. `screen` is
// kept as a pointer, so it must be a literal or last as long.
std::function<void(Layer&)> building(const char* screen, int site, int type, bool isForAdmiral, bool showsProducts = false)
{
    return [=](Layer& stage) {
        auto open = [=](Node&) {
            // Made anew each time the page opens, and held here while the screen receives the bare
            // pointer.
            auto which = make<BuildingSite>(site, type, showsProducts);
            openScreen(screen, which.get());
        };
        isForAdmiral ? asAdmiral(stage, open) : asPlayer(stage, open);
    };
}

Page commandCentre("Command centre", building("CommandCenterScene", 0, 7, false));
Page greatCentre("Command centre of an admiral", building("CommandCenterScene", 0, 7, true));
Page tradeHouse("Trade house", building("ResourceScene", 1, 5, false));
Page uraniumMine("Uranium mine", building("ResourceScene", 45, 4, true));
Page spiedMine("Metal mine with spies", [](Layer& stage) {
    asAdmiral(stage, [](Node&) {
        constexpr int damage = 2031, metalMine = 15;
        Ref<Service> service = ServiceFactory::instance()->create<Service>(damage);
        service->setEndTime(client::currentTimeSeconds() + 4000);
        // The service has to be in the player's list before the screen opens. It ends 4000 seconds
        // from now.
        Global::player->getServiceArray().push_back(service);
        auto which = make<BuildingSite>(metalMine, Building::Metal, false);
        openScreen("ResourceScene", which.get());
    });
});
Page warehouse("Warehouse", building("GodownScene", 3, 10, false));
Page shipyard("Shipyard", building("ChuanWuScene", 10, 6, false));
// Differs from the page above only in showsProducts.
Page ships("Shipyard's ships", building("ChuanWuScene", 10, 6, false, true));
Page research("Research", building("TechnologyScene", 2, 8, false, true));
Page mine("New mine", building("CreateBuildingScene", 20, 0, false));
Page workshop("Workshop", building("PropBuildingScene", 5, 9, true, true));
Page refitYard("Refit yard", building("UpgradeBuildingScene", 12, 14, true, true));
Page advanceYard("Advance yard", building("AdvancedBuildingScene", 13, 15, true, true));
// The static data has no building that makes defence units, so this screen shows a shipyard's ships.
Page cityDefence("City defence", building("CityDefenceScene", 10, 6, true, true));

} // namespace
