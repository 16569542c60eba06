#pragma once

struct FriendLimits {
    static constexpr int mostFriends = 30; // also the most players on the black list
    static constexpr int mostComrades = 200; // players who have followed one player's invitation
};
