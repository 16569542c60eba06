#pragma once

#include "sample/prop/Equipment.h"

#include <string>
#include <vector>

// One part of what it costs to lift a piece of equipment to its next tier: a resource, a prop, spare pieces or a material.
struct StepUpCost {
    enum Kind { Resource, Prop, Piece, Material, Unknown };
    enum State { Possible, LevelTooLow, SomethingMissing };

    static std::vector<StepUpCost> of(const Equipment& piece);
    // What keeps the player from lifting the piece now. Its level counts, and his own.
    static State checkUpStepsEnable(const Equipment& piece);

    Kind kind;
    int id; // of the resource (1 metal, ... 5 money), else a sid
    int amount;
    bool isMet;
    std::string icon;
};
