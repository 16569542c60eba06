#pragma once

#include <functional>

namespace engine {

// Has the function called on the main thread, in the next frame, so that worker threads can report their results.
void runOnMainThread(std::function<void()> function);

// Calls the functions that runOnMainThread has collected. The director does this at the start of each frame.
void runHandedOverCalls();

} // namespace engine
