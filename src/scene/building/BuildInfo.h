#pragma once

#include "engine/widget/MenuItem.h"

class Building;

// A card that tells what a building is, what it yields, and how long its next level takes.
class BuildInfo {
public:
    // Nodes of buildInfo.ccbi
    enum Part { Icon = 3, Marks, Title, Description, Time = 8, Clock = 10, UsualTime, Experience, Conversion, Strike };

    static engine::Ref<engine::Node> create(Building& building);
    static void fill(engine::Node& card, Building& building); // brings a card up to date
    // The building's name, with its level if it is built.
    static std::string titleOf(const Building& building);
    static std::string describe(Building& building);
    static void addConversion(engine::Node& card, engine::MenuItem::Handler convert);
};
