#pragma once

#include "game/core/ForePort.h"

// Events that pass on the server's news of islands and fleets on the map
struct IslandPushes {
    static constexpr int eventProtection = 1130; // fired with an island's cell and its new state, such as protected
    static constexpr int eventIsland = 1131; // fired with the buffer that describes an island on the map
    static constexpr int eventFleets = 1132; // fired with the buffer that describes other players' fleets on the map
};

// The server's news of the home island (buildings, orders, ships and fleets) and of the map
extern const ForePort::Pushes islandPushes;
