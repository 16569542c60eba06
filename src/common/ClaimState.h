#pragma once

struct ClaimState {
    enum State { NotClaimable, Claimable, Claimed };
};

// Under which heading the game lists an achievement
struct AchievementGroup {
    enum Group { Claimable = 1, InProgress, Done };
};
