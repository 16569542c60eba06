#pragma once

#include "server/Records.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace practice {

struct Area;
class PlayerState;
extern const Area leviathansArea;

// Somebody who strikes a Leviathan, or has come to look at it
struct HunterState {
    std::int64_t damage = 0;
    int chests = 0; // a bit each, from 1 on
    int waitsUntil = 0; // before his fleet may strike again
    std::vector<FleetState> fleets;
};

struct StrikeState {
    int id = 0;
    int at = 0;
    std::string attacker;
    int damage = 0;
    std::string battle; // as the game reads it, kept as digits
};

// What haunts one player for an hour. His friends may help.
struct LeviathanState {
    double left() const { return 100.0 * life / mostLife; } // these two in percent
    double share(std::int64_t damage) const { return 100.0 * static_cast<double>(damage) / mostLife; }

    int id = 0;
    int owner = 0;
    int level = 0;
    int endsAt = 0;
    int attack = 0;
    int life = 0;
    int mostLife = 1;
    bool hasAskedForHelp = false;
    bool isRewardTaken = false;
    std::map<int, HunterState> hunters; // by player
    std::map<int, int> helpers; // when those whom the server plays come
    std::vector<StrikeState> strikes;
    int lastStrike = 0;
};

// Those of a game server
struct LeviathansState {
    std::map<int, LeviathanState> all;
    int last = 0;
};

// What a player has of them
struct HauntedState {
    int leviathan = 0; // that haunts him; 0: none
    int nextAt = 0;
    int day = 0; // of the helps
    int helps = 0; // against those of friends
    std::vector<FleetState> fleets; // that he saved last
    bool isNew = false; // and the game wasn't told
};

} // namespace practice
