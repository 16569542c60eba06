#pragma once

// A player's energy, which fights and voyages use up
struct EnergyRules {
    static constexpr int mostPoints = 20; // waiting brings a player no more than these; gifts and purchases can
    static constexpr int secondsForPoint = 1800; // after which a player gets one point back
    static constexpr int pointsForGems = 5; // the points that a player buys at once
    static constexpr int mostPurchases = 10; // whoever has bought energy more often today can't buy more
    // Gems that the next points cost a player who has already bought some so often today
    static constexpr int priceAfter(int purchases) { return 5 * purchases + 5; }
};
