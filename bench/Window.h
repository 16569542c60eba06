#pragma once

#include "engine/host/Window.h"

#include <cstdlib>

// Opens one hidden window for all benchmarks of a program. The renderer keeps its OpenGL buffers, which don't exist in
// a second window.
inline void openWindow()
{
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    static auto window = engine::host::Window::open("bench", { 640, 960 });
}
