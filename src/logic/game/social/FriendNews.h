#pragma once

// Knows whether the player has looked at the news of his friends. The device remembers which ones he has seen, so that
// unread ones outlive a new login.
class FriendNews {
public:
    static bool isUnseen();
    static void noteSeen();
};
