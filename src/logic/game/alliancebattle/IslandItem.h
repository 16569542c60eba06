#pragma once

#include "engine/base/Object.h"

#include <string>

// An island of the alliance battle, and who holds it.
struct IslandItem : engine::Object {
    int sid = 0; // sid of the AllianceIsland in the data
    std::string holder; // an alliance's name; empty where the island is free
};
