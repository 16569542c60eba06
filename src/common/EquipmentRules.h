#pragma once

struct EquipmentRules {
    // Sids of the toolboxes, which bring a piece experience
    static constexpr int firstToolbox = 41101;
    static constexpr int lastToolbox = 41105;
    static constexpr int expOfSkillBook = 50000; // the experience that a piece takes in for each skill book that the player pays
    static constexpr int priceOfAStep = 100; // gold; a toolbox sells for this x tier, a piece for this x tier x level
};
