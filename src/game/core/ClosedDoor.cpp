#include "game/core/ClosedDoor.h"

#include "engine/base/Log.h"
#include "game/core/Global.h"
#include "game/core/PromptManager.h"

void tellNotOpenYet(const char* screen)
{
    engine::pending(screen);
    PromptManager::instance()->addMsgInstance(Global::translate("activity not open"));
}
