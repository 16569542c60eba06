/*
 * Joins stages and wars into one Area: their commands share a table, their clocks run one after
 * the other, and the earlier of their due times counts. Renaming is handled here for both, because
 * their records hold players by name.
 */
#include "server/RealmState.h"
#include "server/alliance/AllianceState.h"
#include "server/alliancebattle/AllianceBattleState.h"
#include "server/alliancebattle/BattleCommands.h"
#include "server/alliancebattle/StageState.h"
#include "server/alliancebattle/Stages.h"
#include "server/alliancebattle/WarState.h"
#include "server/alliancebattle/Wars.h"
#include "server/player/PlayerJson.h"

#include <algorithm>

namespace practice {

namespace {

Commands everything()
{
    Commands all = stageCommands();
    all.merge(warCommands());
    return all;
}

void live(RealmState& realm, int now)
{
    liveInStages(realm, now);
    liveInWars(realm, now);
}

int nextDue(const RealmState& realm) { return std::min({ nextInStages(realm), nextInWars(realm) }); }

// Goes through all alliances and not just the player's own, since his name also stands in the
// reports of his enemies.
void follow(RealmState& realm, const Renaming& renaming)
{
    for (auto& [id, alliance] : realm.part<AlliancesState>().all) {
        for (auto& [sid, stage] : alliance.battle.stages)
            for (StageFightState& fight : stage.fights)
                renaming.follow(fight.player);
        for (WarReportState& report : alliance.battle.warReports) {
            renaming.follow(report.player);
            // The bracket is part of the test so that renaming "Ann" changes "Ann (Reds)" but not
            // "Anna (Reds)"; only the name itself is replaced.
            if (report.enemy.starts_with(renaming.before + " (")) // after the enemy's name, his alliance stands in brackets
                report.enemy.replace(0, renaming.before.size(), renaming.player.name);
        }
    }
}

} // namespace

// Serves the stages that alliances fight down, and the wars between alliances.
extern const Area allianceBattleArea {
    .name = "alliancebattle",
    .commands = everything(),
    .realm = { .kept = kept<AllianceBattlesState>, .begin = beginStages, .advance = live, .nextDue = nextDue, .renamed = follow },
};

} // namespace practice
