#pragma once

#include "engine/base/Log.h"
#include "kit/OneLine.h"

#include <exception>

namespace practice {

// Does one piece of the server's work. If it throws, the server logs that and goes on with all other work.
template <class Work> void logFailure(const char* what, Work work)
{
    try {
        work();
    } catch (const std::exception& fault) {
        engine::logError("practice server: %s has failed: %s", what, onOneLine(fault.what()).c_str());
    }
}

} // namespace practice
