#pragma once

#include <cstdint>

namespace engine {

// When the finger came down whose touch begins, in milliseconds. A long frame gets its touches late, and several at once. The
// count starts anew after seven weeks, so only the difference between two tells something.
std::uint32_t getPressTime();
// From the window, before it hands the touch on. Where there is none, each touch begins now.
void setPressTime(std::uint32_t milliseconds);

} // namespace engine
