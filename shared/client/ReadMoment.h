#pragma once

#include "client/ClientHelpers.h"
#include "client/IoBuffer.h"

#include <algorithm>

namespace client {

// Reads a time of the server's clock. A time before 1970 becomes 0, so that the seconds between it and now always fit
// an int.
inline int readMoment(IoBuffer& buffer) { return std::max(buffer.readInt(), 0); }
// Reads how many seconds are left until a moment, and returns that moment, also by the server's clock.
inline int readMomentFromNow(IoBuffer& buffer) { return timeIn(buffer.readInt(), currentRectifiedTimeSeconds()); }

} // namespace client
