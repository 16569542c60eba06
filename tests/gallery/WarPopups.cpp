/*
 * Shows two war popups, each in two variants. showCommander builds an opponent with three fleets
 * and officers, and its callback decides between the pages: one passes a function that returns
 * true, the other an empty one. showFleet does the same with a preset that is either filled or
 * empty.
 */
#include "gallery/GamePage.h"

#include "game/fleet/ShipBonuses.h"
#include "sample/officer/OfficerInfo.h"
#include "scene/crossserver/ServerWarEnemy.h"
#include "scene/crossserver/ServerWarFleet.h"

using namespace engine;

namespace {

void showCommander(const ServerWarEnemy::Challenge& challenge)
{
    constexpr int ship = 10001;
    Commander commander { .name = "Commodore Reed", .level = 61, .power = "482000", .headSid = 50003, .frameSid = 51002 };
    // The places have gaps, and the sids follow from them: the ships are 10001, 10006 and 10021,
    // and the officers 60101, 60102 and 60105.
    for (int place : { 0, 1, 4 }) {
        commander.fleets.push_back({ make<Fleet>(ship + 5 * place, 365, place), getStringOfShipAttr(ship + 5 * place) });
        commander.officers.push_back(OfficerInfo::myCreateOneOfficerInfoWithSid_Rank_Level(60101 + place, 3, 40));
        commander.officers.back()->setTheLocation(place);
    }
    ServerWarEnemy::create(Global::translate("server_ enemyFleet"), commander, challenge)->show();
}

Page enemy("War: an opponent", [](Layer& stage) { asPlayer(stage, [](Node&) { showCommander([] { return true; }); }); });
Page member("War: a member", [](Layer& stage) { asPlayer(stage, [](Node&) { showCommander({}); }); });

void showFleet(const FleetPreset& saved)
{
    // The preset is captured by value, because the popup may ask for it after showFleet has
    // returned. Saving does nothing here, so changes made in the popup are not kept.
    ServerWarFleet::create({ .title = Global::translate("server_fleet_set"),
                               .text = Global::translate("server_fleet_set_information"),
                               .saved = [saved] { return saved; },
                               .save = [](const FleetPreset&) {} })
        ->show();
}

// Each key repeats the place given as the last argument of its ChoiceFleet, here 4 and 8, so
// change both together.
Page fleet("War: a saved fleet", [](Layer& stage) {
    asAdmiral(stage, [](Node&) { showFleet({ { 4, make<ChoiceFleet>(10001, 120, 4) }, { 8, make<ChoiceFleet>(10011, 90, 8) } }); });
});
Page firstFleet("War: a first fleet", [](Layer& stage) { asAdmiral(stage, [](Node&) { showFleet({}); }); });

} // namespace
