#pragma once

#include "server/activities/Chain.h"

namespace practice {

struct Area;
extern const Area stepByStepArea;

// How far a player has come from harbour to harbour, in one round of it. Beside the way lie a lighthouse, for whoever is
// aboard, and a trader, for whoever buys gems.
struct StepByStepState : ChainState {
    int visits = 0; // of places where a task led him
    int boughtBefore = 0; // gems, as the round began
    bool hasGreeted = false; // the lighthouse, for its reward
    bool hasTraded = false;
    int told = 0; // gems that he had bought when the game last heard of it
};

} // namespace practice
