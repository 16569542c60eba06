#pragma once

// What friends have told, until the player looks at it. The device keeps what he has seen: unread news outlive a new login.
class FriendNews {
public:
    static bool isUnseen();
    static void noteSeen();
};
