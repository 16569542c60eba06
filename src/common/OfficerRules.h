#pragma once

struct OfficerRules {
    static constexpr int mostOfficers = 200;
    static constexpr int superChipLevel = 90; // the level that an officer needs for super chips, and to awaken
    static constexpr int ada = 60001; // sid of the officer who comes in the tutorial
};
