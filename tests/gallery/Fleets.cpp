/*
 * Shows fleet screens for the practice account. Some pages just add a tab of the fleet settings,
 * while others first make up a target, guests or a stay event as data for the screen to show. That
 * data is built after the login, because it may belong to the player who has just been loaded.
 */
#include "gallery/GamePage.h"

#include "scene/fleet/CoverBorder.h"
#include "scene/fleet/DefenceFleetSetting.h"
#include "scene/fleet/FleetMissionInfoBorder.h"

#include "client/ClientHelpers.h"
#include "engine/scene/Director.h"
#include "game/core/Openable.h"
#include "game/map/TargetInfo.h"
#include "sample/island/Island.h"
#include "sample/island/StayEvent.h"
#include "sample/role/Player.h"

using namespace engine;

namespace {

// The tab is a template argument, so open<...> is a plain function of one node and can be handed
// to asPlayer as it is.
template <FleetSetting::Page page> void open(Node& stage) { stage.addChild(DefenceFleetSetting::create<page>(nullptr)); }

Page defence("Fleet defence", [](Layer& stage) { asPlayer(stage, open<FleetSetting::FleetPage>); });
Page underWay("Fleets under way", [](Layer& stage) { asPlayer(stage, open<FleetSetting::DispatchTab>); });
Page repairs("Fleet repairs", [](Layer& stage) { asPlayer(stage, open<FleetSetting::RepairTab>); });
Page attack("Fleet attack", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        auto target = make<TargetInfo>();
        // Packs two numbers into one index: 214 * 600 + 339 = 128739. Dividing by 600 gives back
        // 214, with 339 as the remainder.
        target->setIndex(214 * 600 + 339);
        target->setType(1);
        openScreen("AEFFleetSetting", target.get());
    });
});
Page guests("Guests of the port", [](Layer& stage) {
    asPlayer(stage, [](Node& page) {
        Player& player = *Global::player;
        for (int id = 1; const char* owner : { "Admiral Byrd", "Captain Cook" }) {
            auto guest = make<StayEvent>();
            guest->setType(PlayerEvent::Stay);
            // Gives the guests the ids 1 and 2, so the two events can be told apart.
            guest->setId(id++);
            guest->setOwnerName(owner);
            guest->setTargetName(player.getName());
            guest->getFleets() = { make<Fleet>(10001, 40, 0), make<Fleet>(10011, 25, 4) };
            player.getIsland()->addPlayerEvent(guest);
        }
        // Created last, when both guests are already on the player's island.
        page.addChild(CoverBorder::create());
    });
});
Page gems("Fleet at an island of gems", [](Layer& stage) {
    asPlayer(stage, [](Node&) {
        auto fleet = make<StayEvent>();
        fleet->setType(PlayerEvent::Stay);
        fleet->setIslandSid(1103);
        // Puts the start 13 hours, or 46,800 seconds, before the client's current time, as if the
        // fleet had been there for a while.
        fleet->setStartTime2(client::currentRectifiedTimeSeconds() - 13 * 3600);
        fleet->getFleets() = { make<Fleet>(10001, 40, 0) };
        // The event goes straight to the border and is not added to the island, so the player's
        // own data stays as it was.
        FleetMissionInfoBorder::create(fleet)->show();
    });
});

} // namespace
