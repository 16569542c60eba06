#pragma once

#include "common/AllianceTerms.h"

#include <map>
#include <string>
#include <vector>

namespace practice {

// An alliance in a report, with the name that counts once the alliance is dissolved. Id 0 means: no alliance.
struct ReportSideState {
    int id = 0;
    std::string name;
    std::map<int, int> lost; // numbers of lost ships by sid
};

struct IslandReportState {
    using enum IslandReportType::Type;

    int id = 0;
    int type = 0;
    int at = 0;
    int island = 0;
    int gain = 0;
    int skill = 0;
    ReportSideState attacker;
    ReportSideState defender;
    std::string leader;
    int cryLost = 0; // percent of strength that the attacker has lost by his defeat
    bool isWon = false; // the attacker has won
    std::string battle; // the battle's events as digits; empty if nobody fought
};

struct IslandsState {
    std::map<int, int> holders; // alliance ids by island
    std::map<int, int> calmUntil; // by island: the time from which on the server attacks it again
    std::vector<IslandReportState> reports; // the newest first
    int lastReport = 0;
    int tick = 0; // number of the last tick in which the server moved the alliances and members whom it plays
};

template <class Archive> void fields(ReportSideState& side, Archive field)
{
    field("id", side.id);
    field("name", side.name);
    field("lost", side.lost);
}

template <class Archive> void fields(IslandReportState& report, Archive field)
{
    field("id", report.id);
    field("type", report.type);
    field("at", report.at);
    field("island", report.island);
    field("gain", report.gain);
    field("skill", report.skill);
    field("attacker", report.attacker);
    field("defender", report.defender);
    field("leader", report.leader);
    field("cryLost", report.cryLost);
    field("isWon", report.isWon);
    field("battle", report.battle);
}

template <class Archive> void fields(IslandsState& islands, Archive field)
{
    field("holders", islands.holders);
    field("calmUntil", islands.calmUntil);
    field("reports", islands.reports);
    field("lastReport", islands.lastReport);
    field("tick", islands.tick);
}

} // namespace practice
