#pragma once

#include "game/core/ForePort.h"

// The home island: buildings, orders, ships and fleets.
struct IslandPushes {
    static constexpr int eventProtection = 1130; // with an island's cell and state
    static constexpr int eventIsland = 1131; // as it is now
    static constexpr int eventFleets = 1132; // of others, on the map
};

extern const ForePort::Pushes islandPushes;
