#pragma once

#include <span>

namespace practice {

class PlayerState;

// Tasks that a player passes one after the other within a round of an activity, each for a reward.
struct ChainState {
    enum Step { ToDo = 1, Done, Claimed };

    int round = -1;
    int point = 1;
    int step = ToDo;
    int countedFrom = 0; // how often he had done what the point asks for before it began
    bool isNew = false; // what the game wasn't told yet
};

template <class Archive> void fields(ChainState& state, Archive field)
{
    field("round", state.round);
    field("point", state.point);
    field("step", state.step);
    field("countedFrom", state.countedFrom);
}

struct ChainPoint {
    int (*count)(const PlayerState& player); // what it asks for
    int want;
    const char* award = ""; // where the data doesn't tell it
};
using ChainPoints = std::span<const ChainPoint>;

// True where a new round has begun, with the first point.
bool beginChain(ChainState& state, const PlayerState& player, ChainPoints points, int round);
// The point is done once the player has done enough.
void advanceChain(ChainState& state, const PlayerState& player, ChainPoints points);
// The point's reward has been taken.
void passPoint(ChainState& state, const PlayerState& player, ChainPoints points);

// What points can ask for
int specialBattles(const PlayerState& player); // in the arena, behind the campaign, and for convoys
int achievementStages(const PlayerState& player);

} // namespace practice
