#pragma once

#include "game/core/DataAccessAtReturnHandle.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

// While one exists, touches are kept away and the busy ring turns. Requests to the game server do that by themselves;
// this is for all else that the player has to wait for.
class Busy {
public:
    Busy() { fire(DataAccessAtReturnHandle::eventStarted); }
    ~Busy() { fire(DataAccessAtReturnHandle::eventEnded); }
    Busy(const Busy&) = delete;
    Busy& operator=(const Busy&) = delete;
};
