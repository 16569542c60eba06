#pragma once

#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "engine/base/MainThread.h"

#include <chrono>
#include <thread>

// Runs the network as the game's frames do until the condition holds. False after half a minute of real time,
// whatever the game's clock says.
template <class Condition> bool pumpUntil(Condition condition)
{
    using Clock = std::chrono::steady_clock;
    for (auto end = Clock::now() + std::chrono::seconds(30); !condition();) {
        if (Clock::now() > end)
            return false;
        client::run(client::currentTimeMillis());
        engine::runHandedOverCalls();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}
