#pragma once

struct EquipmentRules {
    // Sids of the toolboxes, which bring a piece experience
    static constexpr int firstToolbox = 41101;
    static constexpr int lastToolbox = 41105;
    static constexpr int largestStore = 100; // players can buy more room for equipment up to this
    static constexpr int expOfSkillBook = 50000; // feeding a piece with so much experience costs one skill book
    static constexpr int priceOfAStep = 100; // gold; a toolbox sells for this x tier, a piece for this x tier x level
};
