#pragma once

#include "engine/scene/Node.h"

class Building;

// A card that says what a building is, what it brings and how long its next level takes.
class BuildInfo {
public:
    static engine::Ref<engine::Node> create(Building& building);
    static std::string describe(Building& building);
};
