#pragma once

#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "engine/base/MainThread.h"
#include "stage/Patience.h"

#include <thread>

// Runs the network, as the game does in each frame, until the condition holds. Returns false if it doesn't hold in
// time, which is measured by the real clock, not the game's.
template <class Condition> bool pumpUntil(Condition condition)
{
    for (Patience patience; !condition();) {
        if (!patience.lasts())
            return false;
        client::run(client::currentTimeMillis());
        engine::runHandedOverCalls();
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
    return true;
}
