#pragma once

#include "sample/prop/Equipment.h"

#include <string>
#include <vector>

// A bonus that equipment gives to ships, with the texts for all screens
struct EquipmentGain {
    static std::vector<EquipmentGain> of(const Equipment& piece, int level);

    std::string text() const; // such as "Attack +12%"
    std::string value() const; // such as "+12%"
    std::string brief() const; // such as "+12%", or the name of a skill
    std::string icon() const; // name of a sprite frame; empty if the attribute has no icon

    int attribute;
    int amount;
    int style; // the type of the ships that get the bonus
};
