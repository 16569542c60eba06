#pragma once

#include "common/ActivityTerms.h"

#include <span>

namespace practice {

class PlayerState;

// How far a player has come with a chain of tasks. In each round of an activity, he passes them one after the other, each for a reward.
struct ChainState {
    using enum ChainStep::Step;

    int round = -1;
    int point = 1;
    int step = ToDo;
    int countedFrom = 0; // how often the player had already done the point's task when the point began
    bool isNew = false; // whether the game has yet to be told that the point or its state has changed
};

template <class Archive> void fields(ChainState& state, Archive field)
{
    field("round", state.round);
    field("point", state.point);
    field("step", state.step);
    field("countedFrom", state.countedFrom);
}

struct ChainPoint {
    int (*count)(const PlayerState& player); // how often the player has done the point's task, ever
    int want;
    const char* award = ""; // the point's reward; empty where the static data has it
};
using ChainPoints = std::span<const ChainPoint>;

// Begins the round with its first point. False if the player is already in that round.
bool beginChain(ChainState& state, const PlayerState& player, ChainPoints points, int round);
// Marks the point as done once the player has done its task often enough.
void advanceChain(ChainState& state, const PlayerState& player, ChainPoints points);
// Begins the next point, or marks the last one as claimed. The caller gives the reward.
void passPoint(ChainState& state, const PlayerState& player, ChainPoints points);

int specialBattles(const PlayerState& player); // arena fights, fights for arms convoys, and points beaten in the rift and the ruins
int achievementStages(const PlayerState& player);

} // namespace practice
