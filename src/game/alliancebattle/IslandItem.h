#pragma once

#include "engine/base/Object.h"

#include <string>

// An island of the alliance battle, and who holds it.
struct IslandItem : engine::Object {
    int sid = 0; // of its template, an AllianceIsland
    std::string holder; // an alliance's name; empty where the island is free
};
