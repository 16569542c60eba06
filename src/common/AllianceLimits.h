#pragma once

struct AllianceLimits {
    static constexpr int pointsADay = 105; // that a member can earn by donations, where they don't count twice
    static constexpr int gemDonationLevel = 30; // from which a member can donate gems
    static constexpr int firstStage = 12001; // sid of the first stage that an alliance fights down
    static constexpr int stageFightsADay = 5; // of a member
    static constexpr int mostShips = 60000; // of one kind, in the fleet that an alliance shares
    // What an alliance needs to enrol for the war of all servers
    static constexpr int hegemonyLevel = 20;
    static constexpr int hegemonyMaterial = 1500;
};
