#pragma once

#include "engine/base/Log.h"
#include "kit/oneLine.h"

#include <exception>

namespace practice {

// A fault in one thing that the server does costs a log line: all others go on.
template <class Work> void outlive(const char* what, Work work)
{
    try {
        work();
    } catch (const std::exception& fault) {
        engine::logError("practice server: %s has failed: %s", what, onOneLine(fault.what()).c_str());
    }
}

} // namespace practice
