#pragma once

namespace practice {

struct Area;
extern const Area invitationsArea;

// A player who invites a friend gets a gift, once a day.
struct InvitationsState {
    int day = 0;
    bool hasShared = false;
    bool hasGift = false;
};

} // namespace practice
