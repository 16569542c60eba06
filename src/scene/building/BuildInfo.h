#pragma once

#include "engine/widget/MenuItem.h"

class Building;

// A card that says what a building is, what it brings and how long its next level takes.
class BuildInfo {
public:
    static engine::Ref<engine::Node> create(Building& building);
    // With the level, once it stands
    static std::string titleOf(const Building& building);
    static std::string describe(Building& building);
    // A button that turns it into another kind
    static void addConversion(engine::Node& card, engine::MenuItem::Handler convert);
};
