#pragma once

#include "dialogs/OnTop.h"
#include "scene/SlidingScreen.h"

// Builds a screen that needs no parameters, and lets it slide in above all open screens.
inline void openOnTop(SlidingScreen& screen)
{
    if (screen.init())
        screen.slideIn(zOnTop());
}
