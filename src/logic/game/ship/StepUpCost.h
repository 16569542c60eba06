#pragma once

#include "sample/prop/Equipment.h"

#include <string>
#include <vector>

// A part of the cost of lifting a piece of equipment to its next tier: a resource, a prop, spare pieces or a material
struct StepUpCost {
    enum Kind { Resource, Prop, Piece, Material, Unknown };
    enum State { Possible, LevelTooLow, SomethingMissing };

    static std::vector<StepUpCost> of(const Equipment& piece);
    // Whether the player can lift the piece now. If not, the piece's level or his own is too low, or he lacks a part of the cost.
    static State checkUpStepsEnable(const Equipment& piece);

    Kind kind;
    int id; // for a Resource 1 (metal) to 5 (money), else a sid
    int amount;
    bool isMet;
    std::string icon;
};
