#pragma once

struct OfficerRules {
    static constexpr int mostOfficers = 200;
    static constexpr int superChipLevel = 90; // the level that an officer needs for super chips, and to awaken
    static constexpr int ada = 60001; // sid of the officer who comes in the tutorial
};

// How far a player is with a formation of officers. CanActivate: he has them all.
struct FormationStage {
    enum Stage { Locked, CanActivate, Active };
};

// How much of the player's merits an officer gets for his training
struct MeritPortion {
    enum Portion { OnePortion = 1, WholePool };
};
