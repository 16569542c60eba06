#pragma once

struct CampaignRules {
    static constexpr int allStars = 3; // the most stars that one point can bring
    // Chapters, by their sid
    static constexpr int rift = 21;
    static constexpr int firstRuins = 101;
    static constexpr int riftOffset = 20; // requests count the rift's chapters from 1; their sids are higher by this number
    static constexpr int riftLevel = 30; // level of the command centre that opens the rift
    static constexpr int ruinsLevel = 50; // level of the player that opens the ruins
};
