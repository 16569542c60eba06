#pragma once

#include "client/ClientHelpers.h"

#include <chrono>

// How many milliseconds the game's clock runs ahead of the machine's. Where it is the same for two games, so is their time,
// however long it takes to tell the other.
inline std::int64_t clockAhead()
{
    using namespace std::chrono;
    return client::currentTimeMillis() - duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count();
}
