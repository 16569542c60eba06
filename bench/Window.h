#pragma once

#include "engine/host/Window.h"

#include <cstdlib>

// Opens the hidden window that all benchmarks of a program draw in: a second one would lack the renderer's buffers.
inline void openWindow()
{
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    static auto window = engine::host::Window::open("bench", { 640, 960 });
}
