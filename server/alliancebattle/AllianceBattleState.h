#pragma once

#include "server/alliancebattle/IslandsState.h"
#include "server/alliancebattle/NavyState.h"
#include "server/alliancebattle/StageState.h"
#include "server/alliancebattle/WarState.h"

#include <map>

namespace practice {

struct Area;
extern const Area allianceBattleArea;
extern const Area allianceIslandsArea;

// What one alliance fights, and what it has for it. Each part of it has a file of its own, with its fields.
struct AllianceBattleState {
    std::map<int, StageState> stages; // by sid, as soon as somebody has fought there
    NavyState navy;
    std::vector<WarReportState> warReports; // the newest first
    int challengedAt = 0; // when the server last let another alliance declare war
};

template <class Archive> void fields(AllianceBattleState& battle, Archive field)
{
    field("stages", battle.stages);
    field("navy", battle.navy);
    field("warReports", battle.warReports);
    field("challengedAt", battle.challengedAt);
}

// What alliances fight over with each other
struct AllianceBattlesState {
    int tick = 0; // up to which the server's own members have fought
    IslandsState islands;
    int week = 0; // that the stages belong to
    std::vector<WarState> wars;
    int lastBattle = 0; // of a war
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
