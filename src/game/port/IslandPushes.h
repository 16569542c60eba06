#pragma once

#include "game/core/ForePort.h"

// The server's news of the home island: buildings, orders, ships and fleets.
struct IslandPushes {
    static constexpr int eventProtection = 1130; // fired with an island's cell and its new state, such as protected
    static constexpr int eventIsland = 1131; // fired with the buffer that describes an island on the map
    static constexpr int eventFleets = 1132; // fired with the buffer that describes other players' fleets on the map
};

extern const ForePort::Pushes islandPushes;
