#pragma once

#include "scene/OnTop.h"
#include "scene/SlidingScreen.h"

// For a screen that needs nothing to begin with: builds it, and lets it slide in above all that is open.
inline void openOnTop(SlidingScreen& screen)
{
    if (screen.init())
        screen.slideIn(zOnTop());
}
