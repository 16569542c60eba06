#pragma once

#include "engine/base/Geometry.h"

#include <string>

// How the screen shows what donations make stronger: the player's alliance or one of its skills.
struct DonationTarget {
    static DonationTarget of(int sid); // the alliance itself for sid 0; empty if the player has no alliance

    std::string picture; // name of a sprite frame
    std::string name; // name of the alliance or of its skill, with the level
    std::string state; // how far the next level is, or what has to happen before it
    engine::Color3 stateColor { 255, 255, 255 };
    float percentage = 0; // how much of the way to the next level is done
    bool isOpen = false; // whether members can donate to this target now
};
