#pragma once

#include "client/IoBuffer.h"

#include <algorithm>

namespace client {

// Reads a time of the server's clock. A time before 1970 becomes 0, so that the seconds between it and now always fit
// an int.
inline int readMoment(IoBuffer& buffer) { return std::max(buffer.readInt(), 0); }

} // namespace client
