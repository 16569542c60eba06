#pragma once

#include <map>
#include <set>

namespace practice {

class RealmState;
class PlayerState;
struct BattleSide;

// The titles that a player has won, and the title that he wears
struct TitlesState {
    using Owner = PlayerState;
    std::map<int, int> won; // when each title ends, by its sid; 0: never
    int worn = 0;

    std::map<int, int> progress; // the player's progress towards each title, by its sid, as the game was last told
    std::set<int> changed; // titles that have changed since the game was last told
    int ended = 0; // the title that the player wore until it ended, until the game is told; 0: none
    bool hasOtherEnded = false;
};

// Some titles are given anew each Monday to the best players of a game server.
struct TitleWeekState {
    using Owner = RealmState;
    int week = 0; // the last week for which the titles were given, or in which the game server began
};

// Gives the player a title, until a time or, with 0, for ever. For titles that no progress brings.
void winTitle(PlayerState& player, int sid, int endsAt = 0);
// Adds the effects of the title that the player wears to his ships in a battle.
void addTitle(const PlayerState& player, BattleSide& side);

} // namespace practice
