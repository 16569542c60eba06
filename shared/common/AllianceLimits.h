#pragma once

struct AllianceLimits {
    static constexpr int highestLevel = 100;
    static constexpr int pointsADay = 105; // points that a member can earn a day by donations; twice as many while donations count double
    static constexpr int gemDonationLevel = 30;
    static constexpr int firstStage = 12001; // sid of the first stage that an alliance fights down
    static constexpr int stageFightsADay = 5;
    static constexpr int mostShips = 60000; // the most ships of one kind in the fleet that an alliance shares
    // What an alliance needs to enrol for the war of all servers
    static constexpr int hegemonyLevel = 20;
    static constexpr int hegemonyMaterial = 1500;
};
