#pragma once

#include "game/core/DataAccessAtReturnHandle.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

// While a Busy object exists, the busy ring turns and the player can't touch anything. Requests to the game server do
// this by themselves: use Busy for any other wait.
class Busy {
public:
    Busy() { fire(DataAccessAtReturnHandle::eventStarted); }
    ~Busy() { fire(DataAccessAtReturnHandle::eventEnded); }
    Busy(const Busy&) = delete;
    Busy& operator=(const Busy&) = delete;
};
