#pragma once

namespace practice {

class PlayerState;

// A player who invites a friend gets a gift, once a day.
struct InvitationsState {
    using Owner = PlayerState;
    int day = 0;
    bool hasShared = false;
    bool hasGift = false;
};

} // namespace practice
