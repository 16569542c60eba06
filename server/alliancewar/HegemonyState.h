#pragma once

#include "common/AllianceTerms.h"
#include "server/Records.h"

#include <array>
#include <map>
#include <string>
#include <vector>

namespace practice {

class RealmState;

// A fighter in the server war. Two alliances from different game servers fight it in rounds, with the members who have enrolled. All
// alliances of a game server fight at the same time, each against an enemy of its own.
struct HegemonyFighterState {
    int id = 0; // the player's id, or the number of an invented player
    std::string name;
    int level = 1;
    int headSid = 0;
    int frameSid = 0;
    int power = 0;
    std::vector<FleetState> fleets; // copies of the fighter's ships, which stay in port
    bool isBeaten = false;
    int fights = 0;
    int victories = 0;
    int sunk = 0;
};

struct HegemonyTeamState {
    int id = 0; // the alliance's id
    std::string name;
    std::string server;
    std::vector<HegemonyFighterState> fighters;
};

struct HegemonyFightState {
    int report = 0; // id of the fight's report
    int round = 0;
    int number = 0; // the fight's number in its round
    bool isOwnAttack = false;
    bool isOwnVictory = false;
    std::array<int, 2> fighters {}; // places of the two fighters in their teams
};

struct HegemonyWarState {
    enum Team { Own, Enemy };

    std::array<HegemonyTeamState, 2> teams;
    std::vector<HegemonyFightState> fights;
    int rounds = 0;
    bool isWon = false; // whether the own team is ahead, or has won in the end
};

// The report of a fight. It is kept for a while after the war, since players share it.
struct HegemonyReportState {
    int id = 0;
    int round = 0;
    int at = 0;
    std::array<int, 2> alliances {}; // ids: the attacker's, the defender's
    std::array<std::string, 2> names;
    std::array<std::string, 2> servers;
    bool attackerWins = false;
    std::string battle; // the battle's bytes as hexadecimal digits
};

struct HegemonyState {
    using Owner = RealmState;
    using enum HegemonyStage::Stage;

    int stage = 0; // 0 before the first war
    int endsAt = 0; // when the war's stage ends
    int nextAt = 0; // when the next step within the war's stage is due
    int round = 0;
    int number = 0;
    std::map<int, HegemonyWarState> wars; // by the id of the alliance that has enrolled
    std::vector<HegemonyReportState> reports;
    int lastReport = 0;
};

} // namespace practice
