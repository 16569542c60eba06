#pragma once

#include "client/IoBuffer.h"

#include <algorithm>

namespace client {

// A time by the server's clock. There is none before 1970: so the seconds from now until then always fit an int.
inline int readMoment(IoBuffer& buffer) { return std::max(buffer.readInt(), 0); }

} // namespace client
