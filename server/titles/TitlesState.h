#pragma once

#include <map>
#include <set>

namespace practice {

struct Area;
class PlayerState;
struct BattleSide;
extern const Area titlesArea;

// The titles that a player has won, and the one that he wears
struct TitlesState {
    std::map<int, int> won; // their ends by sid; 0: never
    int worn = 0;

    // What the game was last told, and what it wasn't yet
    std::map<int, int> progress;
    std::set<int> changed;
    int ended = 0; // the one that he wore; 0: none
    bool hasOtherEnded = false;
};

// Those that belong to a game server are given each Monday.
struct TitleWeekState {
    int week = 0; // that has begun last
};

// For those that no progress brings. Without an end he has it for ever.
void winTitle(PlayerState& player, int sid, int endsAt = 0);
// What it does in battle
void addTitle(const PlayerState& player, BattleSide& side);

} // namespace practice
