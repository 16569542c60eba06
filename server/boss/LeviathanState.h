#pragma once

#include "server/Records.h"

#include <cstdint>
#include <map>
#include <string>
#include <vector>

namespace practice {

class RealmState;
class PlayerState;

// What a player has done to a Leviathan. Whoever opens its screen becomes a hunter.
struct HunterState {
    std::int64_t damage = 0;
    int chests = 0; // bits 1 to 3 tell which chests the hunter has taken
    int waitsUntil = 0; // when the hunter's fleet may strike again
    std::vector<FleetState> fleets;
};

struct StrikeState {
    int id = 0;
    int at = 0;
    std::string attacker;
    int damage = 0;
    std::string battle; // the bytes that the game reads the battle from, in hexadecimal digits
};

// A Leviathan haunts one player for an hour. His friends may help him.
struct LeviathanState {
    double left() const { return 100.0 * life / mostLife; } // what is left of the Leviathan's life, in percent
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
    std::map<int, HunterState> hunters; // by the player's id
    std::map<int, int> helpers; // ids of players whom the server plays, and when they come to strike
    std::vector<StrikeState> strikes;
    int lastStrike = 0;
};

struct LeviathansState {
    using Owner = RealmState;
    std::map<int, LeviathanState> all;
    int last = 0;
};

// How a player is haunted, and how he helps others
struct HauntedState {
    using Owner = PlayerState;
    int leviathan = 0; // id of the Leviathan that haunts the player; 0 for none
    int nextAt = 0;
    int day = 0; // the day on which the player has given `helps`
    int helps = 0; // how many friends' Leviathans the player has struck on `day`
    std::vector<FleetState> fleets; // the formation that the player has last saved against a Leviathan
    bool isNew = false; // the game has yet to be told of a new Leviathan, or that all rewards for the last one are taken
};

} // namespace practice
