#pragma once

struct CampaignRules {
    static constexpr int allStars = 3; // of one point
    // Chapters, by their sid
    static constexpr int rift = 21;
    static constexpr int firstRuins = 101;
    static constexpr int riftOffset = 20; // the rift's sid less its number in requests
    // When they open
    static constexpr int riftLevel = 30; // of the command centre
    static constexpr int ruinsLevel = 50; // of the player
};
