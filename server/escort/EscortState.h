#pragma once

#include "server/Records.h"

#include <string>
#include <vector>

namespace practice {

struct Area;
class PlayerState;
class RealmState;
extern const Area escortArea;

// Who has taken something of a convoy
struct EscortLossState {
    std::string name;
    int report = 0; // in the owner's mail; 0 for those who read none
};

// A convoy that sails, or that has arrived and waits for its owner
struct ConvoyRunState {
    static constexpr int mostPlunders = 3;

    // What is left of it
    std::vector<RewardState> cargo() const;
    // What each plunder takes
    std::vector<RewardState> loot() const;

    int id = 0;
    int player = 0;
    int type = 1; // of ship, from 1
    int times = 0; // a high one carries so many times as much; 0 for others
    int level = 1; // of its owner when it set out
    std::vector<FleetState> fleets;
    int endsAt = 0;
    int raidedAt = 0; // by one of the server's own players; 0: by none
    std::vector<EscortLossState> losses;
};

// All of a game server
struct ConvoysState {
    ConvoyRunState* of(int player);

    std::vector<ConvoyRunState> runs;
    int lastId = 0;
};

// What a player has of it
struct EscortState {
    int day = 0; // that the next three belong to
    int plunders = 0;
    int escorts = 0;
    int draws = 0; // of a type of ship
    int type = 1; // that was drawn
    std::vector<int> seen; // the convoys that the game shows, by id

    // What the game wasn't told yet
    bool hasNews = false;
    bool hasNewConvoys = false;
};

inline constexpr int shipTypes = 5;
// What a type of ship brings home, before it grows with its owner's level
std::vector<RewardState> escortRewards(int type, int times = 1);

} // namespace practice
