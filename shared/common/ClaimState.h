#pragma once

struct ClaimState {
    enum State { NotClaimable, Claimable, Claimed };
};

// Under which heading the game lists an achievement: by how far the player has got with it
struct AchievementGroup {
    enum Group { Claimable = 1, InProgress, Done };
};
