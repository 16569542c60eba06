/*
 * Takes the gap between the game's clock and the rectified time as the zone's offset, and shifts
 * the given time by it.
 */
#include "game/core/PortClock.h"

#include "client/ClientHelpers.h"
#include "game/core/Global.h"
#include "kit/timeKit.h"

#include <cmath>

std::tm portTime(int seconds)
{
    constexpr int step = 15 * 60; // between time zones
    constexpr int farthest = 14 * 60 * 60;
    const double ahead = static_cast<double>(Global::getSystemTime()) - client::currentRectifiedTimeSeconds();
    if (std::abs(ahead) > farthest + step)
        return timeKit::parserTime(seconds); // no server has told it yet
    // Rounding swallows small drift: 7190 seconds ahead makes 8 steps, so 7200.
    return timeKit::parseGMTime(seconds + std::lround(ahead / step) * step);
}
