/*
 * Holds the time of the last press and whether it was asked for; until a first time is set, the
 * steady clock answers instead.
 */
#include "engine/touch/PressTime.h"

#include <chrono>
#include <optional>

namespace engine {

namespace {
std::optional<std::uint32_t> pressTime;
bool isUsed = false;
} // namespace

std::uint32_t getPressTime()
{
    using namespace std::chrono;
    isUsed = true;
    return pressTime.value_or(static_cast<std::uint32_t>(duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count()));
}

void setPressTime(std::uint32_t milliseconds)
{
    pressTime = milliseconds;
    isUsed = false;
}

bool isPressTimeUsed() { return isUsed; }

} // namespace engine
