#pragma once

struct CampaignRules {
    static constexpr int allStars = 3; // the most stars that one point can bring
    static constexpr int mostSweeps = 5; // how often a player can sweep a point at once
    // Chapters, by their sid
    static constexpr int rift = 21;
    static constexpr int firstRuins = 101;
    static constexpr int riftOffset = 20; // requests count the rift's chapters from 1; their sids are higher by this number
};
