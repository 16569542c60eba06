#pragma once

struct OfficerRules {
    static constexpr int mostOfficers = 200;
    static constexpr int superChipLevel = 90; // officers of this level can carry super chips and awaken
    static constexpr int ada = 60001; // sid of the officer who comes in the tutorial
};
