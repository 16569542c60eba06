#pragma once

#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "engine/base/MainThread.h"

#include <chrono>
#include <thread>

// Runs the network as the game's frames do until the condition holds. False after ten seconds.
template <class Condition> bool pumpUntil(Condition condition)
{
    for (std::int64_t end = client::currentTimeMillis() + 10000; !condition();) {
        if (client::currentTimeMillis() > end)
            return false;
        client::run(client::currentTimeMillis());
        engine::runHandedOverCalls();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}
