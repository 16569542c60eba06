#pragma once

#include "common/ClaimState.h"
#include "common/SeaTerms.h"
#include "server/Records.h"

#include <array>
#include <map>
#include <vector>

namespace practice {

class RealmState;
class PlayerState;

// Somebody who fights in the tournament: a player, or an invented captain of another server
struct CaptainState {
    int id = 0;
    std::string name;
    std::string server;
    std::string country;
    std::string picture;
    int level = 0;
    int power = 0;
    int won = 0; // rounds that the captain has won in the finals
};

// Two captains, each of whom attacks once
struct PairingState {
    using enum PairingResult::Result;

    int id = 0;
    int at = 0;
    int first = 0;
    int second = 0; // 0 if there was no opponent for the first captain
    int seed = 0; // lets both battles be repeated when somebody reads their report
    int result = NotFought;
    std::array<bool, 2> firstWins {}; // whether the first captain has won as the attacker, and as the defender
    std::array<int, 2> lost {}; // ships that each captain has lost in both battles
    std::array<int, 2> sailed {};
    std::array<std::string, 2> details; // both battles as digits, kept only if a player has fought, since his strength changes
};

struct CupStageState {
    std::vector<int> seats; // ids of the captains who fight in this stage
    std::vector<PairingState> pairings;
};

// The present tournament between the captains of all servers
struct CupState {
    using Owner = RealmState;
    int number = 0;
    int startsAt = 0;
    int step = 0; // number of the tournament's next step
    int lastPairing = 0;
    std::vector<CaptainState> finalists;
    std::vector<CupStageState> stages; // stages of the finals, beginning with the last 64 captains
};

// A player's part in one tournament
struct TournamentState {
    using Owner = PlayerState;
    using enum ClaimState::State;

    int number = 0;
    std::vector<FleetState> attack;
    std::vector<FleetState> defence;
    std::vector<PairingState> qualifying;
    bool hasNewReports = false;
    std::map<int, int> bets; // gems that the player has bet, by the captain's id
    int betReward = NotClaimable;
    int rankReward = NotClaimable;
};

} // namespace practice
