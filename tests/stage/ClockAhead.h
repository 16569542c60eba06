#pragma once

#include "client/ClientHelpers.h"

#include <chrono>

// How many milliseconds the game's clock is ahead of the machine's steady clock. Two games with the same value have the
// same time, however long it takes to tell one the other's value.
inline std::int64_t clockAhead()
{
    using namespace std::chrono;
    return client::currentTimeMillis() - duration_cast<milliseconds>(steady_clock::now().time_since_epoch()).count();
}
