#pragma once

#include "server/alliancebattle/IslandsState.h"
#include "server/alliancebattle/NavyState.h"
#include "server/alliancebattle/StageState.h"
#include "server/alliancebattle/WarState.h"

#include <map>

namespace practice {

class RealmState;

// The battles of one alliance: its stages, its ships for the islands, and its wars
struct AllianceBattleState {
    std::map<int, StageState> stages; // by the stage's sid; only stages in which somebody has fought
    NavyState navy;
    std::vector<WarReportState> warReports; // the newest first
    int challengedAt = 0; // when an alliance that the server leads last declared war on this one
};

template <class Archive> void fields(AllianceBattleState& battle, Archive field)
{
    field("stages", battle.stages);
    field("navy", battle.navy);
    field("warReports", battle.warReports);
    field("challengedAt", battle.challengedAt);
}

// What the battles of all alliances share
struct AllianceBattlesState {
    using Owner = RealmState;
    int tick = 0; // number of the last tick in which members whom the server plays fought in stages
    IslandsState islands;
    int week = 0; // number of the week for which the stages were set up
    std::vector<WarState> wars;
    int lastBattle = 0; // id of the latest battle in a war
};

template <class Archive> void fields(AllianceBattlesState& battles, Archive field)
{
    field("tick", battles.tick);
    field("islands", battles.islands);
    field("week", battles.week);
    field("wars", battles.wars);
    field("lastBattle", battles.lastBattle);
}

} // namespace practice
