#pragma once

// From which level on something is open to a player. Texts name these levels, too, and the text "specific_level_tips_" with the number
// tells him what his new level opens.
struct OpeningLevels {
    // His own level
    static constexpr int lottery = 5;
    static constexpr int horns = 5;
    static constexpr int officers = 10;
    static constexpr int arena = 10;
    static constexpr int king = 10;
    static constexpr int equipment = 20;
    static constexpr int armsConvoys = 20;
    static constexpr int stealthYard = 25;
    static constexpr int spies = 25;
    static constexpr int ruins = 50;
    static constexpr int lastForGrowthPlan = 40; // a player of a higher level would get most of the price back at once
    // The level of his command centre
    static constexpr int laboratory = 30;
    static constexpr int rift = 30;
    // Other levels
    static constexpr int vipForHorns = 3;
    static constexpr int vipForHighEscorts = 7;
    static constexpr int allianceForWars = 20; // the level at which his alliance begins to collect material
    static constexpr int spyForTraining = 3; // a spy's rank
};
