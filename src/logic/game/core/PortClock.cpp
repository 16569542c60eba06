#include "game/core/PortClock.h"

#include "client/ClientHelpers.h"
#include "game/core/Global.h"
#include "kit/timeKit.h"

#include <cmath>

std::tm portTime(int seconds)
{
    constexpr int step = 15 * 60; // time zones differ by multiples of 15 minutes
    constexpr int farthest = 14 * 60 * 60;
    const double ahead = static_cast<double>(Global::getSystemTime()) - client::currentRectifiedTimeSeconds();
    if (std::abs(ahead) > farthest + step)
        return timeKit::parserTime(seconds); // the server hasn't told its time of day yet: uses the device's time zone
    return timeKit::parseGMTime(seconds + std::lround(ahead / step) * step);
}
