#pragma once

#include "sample/role/PlayerPart.h"

// Whether friends have asked or told something since the player last looked
class FriendNews : public PlayerPart {
public:
    static FriendNews& instance() { return ofPlayer<FriendNews>(); }
    bool isUnseen = false;
};
