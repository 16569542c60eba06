#pragma once

// How a player becomes a better leader, which can fail
struct LeadershipRules {
    static constexpr int luckOfFailure = 100; // what each failure adds to the player's luck
};
