#pragma once

struct CampaignRules {
    static constexpr int allStars = 3; // of one point
    // Chapters, by their sid
    static constexpr int rift = 21;
    static constexpr int firstRuins = 101;
    static constexpr int riftOffset = 20; // requests count the rift's chapters from 1; their sids are higher by this number
    // When they open
    static constexpr int riftLevel = 30; // of the command centre
    static constexpr int ruinsLevel = 50; // of the player
};
