/*
 * Ties the battle over the islands into the server: the `Area` at the end joins two sets of
 * commands with the functions that run when a player or the realm begins or advances, or when
 * somebody is renamed.
 */
#include "server/Area.h"
#include "server/alliancebattle/AllianceBattleState.h"
#include "server/alliancebattle/IslandCommands.h"
#include "server/alliancebattle/IslandLife.h"

namespace practice {

namespace {

Commands commands()
{
    Commands all = islandCommands();
    all.merge(strongholdCommands());
    return all;
}

void follow(RealmState& realm, const Renaming& renaming)
{
    // Reports keep the leader's name as text, so a renaming has to go through them one by one.
    for (IslandReportState& report : realm.part<AllianceBattlesState>().islands.reports)
        renaming.follow(report.leader);
}

} // namespace

// Serves the battle over the islands. `allianceBattleArea` saves its state.
extern const Area allianceIslandsArea {
    .name = "allianceislands",
    .commands = commands(),
    .player = { .begin = beginWithFleet, .advance = followIsland },
    .realm = { .begin = beginOnIslands, .advance = liveOnIslands, .nextDue = nextOnIslands, .renamed = follow },
};

} // namespace practice
