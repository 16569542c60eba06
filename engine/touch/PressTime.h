#pragma once

#include <cstdint>

namespace engine {

// When the finger of the touch that begins now came down, in milliseconds. During a long frame several touches can
// gather, which are handed on later. The count starts anew after seven weeks, so only the difference between two times
// tells something.
std::uint32_t getPressTime();
// Called by the window before it hands on a touch. If it isn't called, a touch counts as begun when it is handed on.
void setPressTime(std::uint32_t milliseconds);
// Whether somebody has asked for the time of the last press, and so can tell it from others within the same frame.
bool isPressTimeUsed();

} // namespace engine
