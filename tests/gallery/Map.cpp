/*
 * Registers pages for noted places, incoming attacks and moving the island. The helpers noted()
 * and attacker() build the sample data, which the pages store in Global::player or its island
 * before they create the widget that displays it. The attack events aim at the player's own
 * island, so the player must be in place before attacker() is called.
 */
#include "gallery/GamePage.h"

#include "client/ClientHelpers.h"
#include "common/FleetRules.h"
#include "game/core/Global.h"
#include "sample/island/AttackEvent.h"
#include "sample/island/Island.h"
#include "sample/role/BookMark.h"
#include "sample/role/Player.h"
#include "scene/map/AttackedBorder.h"
#include "scene/map/CollectScene.h"
#include "scene/map/MoveIslandScene.h"

using namespace engine;

namespace {

// The type is a set of flags: 0 marks a plain place, and kinds can be joined with |, as the last
// place on the page does.
Ref<BookMark> noted(int cell, const char* name, int type)
{
    auto bookMark = make<BookMark>();
    bookMark->setIndex(cell);
    bookMark->setName(name);
    bookMark->setType(type);
    bookMark->updateTempDate();
    return bookMark;
}

// The seconds serve as both the length of the journey and the distance of its end from now, so the
// fleet seems to have just set out. With 95 it arrives 95 seconds after the page is filled.
Ref<AttackEvent> attacker(int id, const char* name, int seconds)
{
    auto event = make<AttackEvent>();
    event->setType(PlayerEvent::Travel);
    event->setId(id);
    event->setOwnerName(name);
    // The id also sets the origin, which keeps the fleets apart: id 3 starts 1800 cells after the
    // player's island.
    event->setSourceIndex(Global::player->getIsLandIndex() + 600 * id);
    event->setTargetIndex(Global::player->getIsLandIndex());
    event->setEventTime(seconds);
    event->setEndTime(client::currentTimeSeconds() + seconds);
    return event;
}

Page notedPlaces("World map places", [](Layer& stage) {
    asPlayer(stage, [](Node& page) {
        // Assigns the whole array, so opening the page again doesn't add the places twice.
        Global::player->getBookMarkArray()
            = { noted(128737, "Metal Island(LV.3)", BookMark::Favourite), noted(130538, "Captain Barnacle(LV.21)", BookMark::Hostile),
                  noted(90000, "The quiet bay", 0), noted(359999, "The end of the world", BookMark::Favourite | BookMark::Friendly) };
        page.addChild(CollectScene::create());
    });
});
Page attacks("World map attacks", [](Layer& stage) {
    asPlayer(stage, [](Node& page) {
        auto friendly = attacker(3, "Captain Young", 700);
        // Only this fleet gets a mission kind, since attacker() sets none; that makes it a
        // covering fleet among two others.
        friendly->setMissionKind(FleetRules::coverMission);
        for (const auto& event : { attacker(1, "Captain Barnacle", 4000), attacker(2, "Rust Queen", 95), friendly })
            Global::player->getIsland()->getActionFleet().push_back(event);
        Global::player->getIsland()->getTroopsArray().clear(); // a player without ships gets the longest advice
        AttackedBorder::create()->show(page);
    });
});
Page move("World map move", [](Layer& stage) { asPlayer(stage, [](Node& page) { MoveIslandScene::create()->show(page); }); });

} // namespace
