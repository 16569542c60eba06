#pragma once

struct EquipmentRules {
    // Sids of the toolboxes, which bring a piece experience
    static constexpr int firstToolbox = 41101;
    static constexpr int lastToolbox = 41105;
    static constexpr int expOfSkillBook = 50000; // the experience that a piece can take in for one skill book
    static constexpr int priceOfAStep = 100; // gold for which a toolbox sells for each tier, and a piece for each tier and level
};
