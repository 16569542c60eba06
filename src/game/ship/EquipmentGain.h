#pragma once

#include "sample/prop/Equipment.h"

#include <string>
#include <vector>

// A bonus that ships get from equipment, as all screens tell it.
struct EquipmentGain {
    static std::vector<EquipmentGain> of(const Equipment& piece, int level);

    std::string text() const; // "Attack +12%"
    std::string value() const; // "+12%"
    std::string brief() const; // the same, but skills are told by name
    std::string icon() const; // a sprite frame; empty where the attribute has none

    int attribute;
    int amount;
    int style; // of the ships
};
