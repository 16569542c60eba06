#pragma once

#include "server/Records.h"

#include <string>
#include <vector>

namespace practice {

class PlayerState;
class RealmState;

// A plunder that a convoy has suffered: the attacker's name and the report
struct EscortLossState {
    std::string name;
    int report = 0; // id of the report in the owner's mail; 0 if the owner gets none
};

// A convoy that sails, or that has arrived and waits for its owner
struct ConvoyRunState {
    static constexpr int mostPlunders = 3;

    // What the convoy still carries after the plunders
    std::vector<RewardState> cargo() const;
    // What each plunder takes
    std::vector<RewardState> loot() const;

    int id = 0;
    int player = 0;
    int type = 1; // type of ship, from 1
    int times = 0; // a high escort carries so many times as much; 0 for a usual one
    int level = 1; // the owner's level when the convoy set out
    std::vector<FleetState> fleets;
    int endsAt = 0;
    int raidedAt = 0; // when one of the server's own players attacks the convoy; 0: never
    std::vector<EscortLossState> losses;
};

struct ConvoysState {
    using Owner = RealmState;
    ConvoyRunState* of(int player);

    std::vector<ConvoyRunState> runs;
    int lastId = 0;
};

struct EscortState {
    using Owner = PlayerState;
    int day = 0; // the day for which plunders, escorts and draws are counted
    int plunders = 0;
    int escorts = 0;
    int draws = 0; // how often the player has drawn a type of ship on this day
    int type = 1; // the type of ship for the next usual escort
    std::vector<int> seen; // ids of the convoys that the game shows

    bool hasNews = false; // plunders, escorts, draws or the own convoy have changed since the game was last told
    bool hasNewConvoys = false; // `seen` has changed since the game was last told
};

inline constexpr int shipTypes = 5;
// The goods of a convoy with this type of ship, before they grow with the owner's level
std::vector<RewardState> escortRewards(int type, int times = 1);

} // namespace practice
