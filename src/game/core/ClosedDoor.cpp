/*
 * Logs the screen's name and shows the player a toast.
 */
#include "game/core/ClosedDoor.h"

#include "engine/base/Log.h"
#include "game/core/Global.h"
#include "game/core/Tell.h"

void tellNotOpenYet(const char* screen)
{
    engine::pending(screen);
    toast("activity not open");
}
