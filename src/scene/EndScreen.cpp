#include "scene/EndScreen.h"

#include "dialogs/OnTop.h"
#include "game/core/Tell.h"
#include "scene/SlidingScreen.h"

using namespace engine;

void endScreen(SlidingScreen& screen, const char* reason)
{
    bool wasInUse = false;
    for (const Ref<CustomLayer>& layer : layersAbove(screen)) {
        // Another sliding screen is closed by its own activity's end, together with the panels on it.
        if (as<SlidingScreen>(layer))
            break;
        wasInUse |= layer->endWithScreen();
    }
    if (wasInUse && reason)
        toast(reason);
    screen.close();
}
