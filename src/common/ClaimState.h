#pragma once

// Whether a player can claim a reward
struct ClaimState {
    enum State { NotClaimable, Claimable, Claimed };
};
