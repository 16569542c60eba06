#pragma once

#include "server/Records.h"

#include <array>
#include <map>
#include <string>
#include <vector>

namespace practice {

struct Area;
extern const Area hegemonyArea;

// A war of two alliances from different game servers, fought in rounds by those who have enrolled. All alliances of a game server
// go through it at the same time, each against an enemy of its own.

struct HegemonyFighterState {
    int id = 0; // of a player, or the number of an invented one
    std::string name;
    int level = 1;
    int headSid = 0;
    int frameSid = 0;
    int power = 0;
    std::vector<FleetState> fleets; // copies: his ships stay in port
    bool isBeaten = false;
    int fights = 0;
    int victories = 0;
    int sunk = 0; // ships
};

struct HegemonyTeamState {
    int id = 0; // of the alliance
    std::string name;
    std::string server;
    std::vector<HegemonyFighterState> fighters;
};

struct HegemonyFightState {
    int report = 0; // its id
    int round = 0;
    int number = 0; // in the round
    bool isOwnAttack = false;
    bool isOwnVictory = false;
    std::array<int, 2> fighters {}; // their places in both teams
};

struct HegemonyWarState {
    enum Team { Own, Enemy };

    std::array<HegemonyTeamState, 2> teams;
    std::vector<HegemonyFightState> fights;
    int rounds = 0; // that it lasts
    bool isWon = false; // so far
};

// Kept for a while after the war, since players share them
struct HegemonyReportState {
    int id = 0;
    int round = 0;
    int at = 0;
    std::array<int, 2> alliances {}; // the attacker's, the defender's
    std::array<std::string, 2> names;
    std::array<std::string, 2> servers;
    bool attackerWins = false;
    std::string battle; // digits
};

struct HegemonyState {
    enum Stage { Enrolment = 2, Matching, Fighting, Finished }; // the game's

    int stage = 0; // 0: before the first war
    int endsAt = 0; // the stage
    int nextAt = 0; // when something happens in it
    int round = 0;
    int number = 0; // of this war
    std::map<int, HegemonyWarState> wars; // by the id of the alliance that has enrolled
    std::vector<HegemonyReportState> reports;
    int lastReport = 0;
};

} // namespace practice
