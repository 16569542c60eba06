#pragma once

#include "server/Records.h"

#include <array>
#include <map>
#include <vector>

namespace practice {

struct Area;
class PlayerState;
extern const Area tournamentArea; // between the captains of all servers

// Somebody who fights in it: a player, or a captain of another server, who is invented
struct CaptainState {
    int id = 0;
    std::string name;
    std::string server;
    std::string country;
    std::string picture;
    int level = 0;
    int power = 0;
    int won = 0; // rounds of the finals
};

// Two captains, each of whom attacks once
struct PairingState {
    enum Result { Open, FirstWins, SecondWins };

    int id = 0;
    int at = 0;
    int first = 0;
    int second = 0; // 0: nobody was left for the first one
    int seed = 0; // of both battles, so that they can be fought again for whoever wants to see them
    int result = Open;
    std::array<bool, 2> firstWins {}; // as the attacker, and as the defender
    std::array<int, 2> lost {}; // ships, in both battles
    std::array<int, 2> sailed {};
    std::array<std::string, 2> details; // as digits, where a player fought, whose strength changes
};

struct CupStageState {
    std::vector<int> seats; // ids
    std::vector<PairingState> pairings;
};

// One tournament after the other
struct CupState {
    int number = 0;
    int startsAt = 0;
    int step = 0; // what comes next
    int lastPairing = 0;
    std::vector<CaptainState> finalists;
    std::vector<CupStageState> stages; // of the finals, from the last 64 on
};

// What a player has of the tournament with this number
struct TournamentState {
    enum Reward { None, Waits, Taken };

    int number = 0;
    std::vector<FleetState> attack;
    std::vector<FleetState> defence;
    std::vector<PairingState> qualifying;
    bool hasNewReports = false;
    std::map<int, int> bets; // gems, by captain
    int betReward = None;
    int rankReward = None;
};

} // namespace practice
