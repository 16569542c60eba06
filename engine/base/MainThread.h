#pragma once

#include <functional>

namespace engine {

// Has the function called on the main thread, in the next frame. For workers that have something to tell.
void runOnMainThread(std::function<void()> function);

// Calls what has been handed over so far. The director does this at the start of each frame.
void runHandedOverCalls();

} // namespace engine
