#pragma once

#include "engine/base/Geometry.h"

#include <string>

// What donations make stronger, the player's alliance or one of its skills, as it is shown.
struct DonationTarget {
    static DonationTarget of(int sid); // 0 is the alliance itself. Without an alliance there is nothing.

    std::string picture; // a sprite frame
    std::string name; // with its level
    std::string state; // how far it is from the next level, or what keeps it from there
    engine::Color3 stateColor { 255, 255, 255 };
    float percentage = 0; // of the way to the next level
    bool isOpen = false; // to donations
};
