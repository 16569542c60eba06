#pragma once

#include "server/activities/Chain.h"

namespace practice {

class PlayerState;

// A player's progress from harbour to harbour, in one round of the activity. Beside the way lie a lighthouse, whose reward is
// free, and a trader, who rewards players that buy gems.
struct StepByStepState : ChainState {
    using Owner = PlayerState;
    int visits = 0; // how often the player has gone where a task led him
    int boughtBefore = 0; // gems that the player had ever bought when the round began
    bool hasGreeted = false; // the player has taken the lighthouse's reward
    bool hasTraded = false;
    int told = 0; // gems that the player had bought when the game was last told
};

} // namespace practice
