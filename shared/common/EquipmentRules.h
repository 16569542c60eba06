#pragma once

struct EquipmentRules {
    // Sids of the toolboxes, which bring a piece experience
    static constexpr int firstToolbox = 41101;
    static constexpr int lastToolbox = 41105;
    static constexpr int storeOfToolboxes = 1000; // requests name all other stores by a type of ships
    static constexpr int largestStore = 100; // players can buy more room for equipment up to this
    static constexpr int produceCap = 10; // how many pieces of a material the player can make at once
    static constexpr int expOfSkillBook = 50000; // feeding a piece with so much experience costs one skill book
    static constexpr int priceOfAStep = 100; // gold; a toolbox sells for this x tier, a piece for this x tier x level
};
