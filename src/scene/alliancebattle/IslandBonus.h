#pragma once

#include <string>

class AllianceIsland;

// What an island brings the alliance that holds it: it strengthens all members, or its scholars earn experience.
struct IslandBonus {
    static IslandBonus of(const AllianceIsland& island);
    // Of the island that the player's alliance holds; empty without one
    static IslandBonus ofOwn();

    std::string icon;
    std::string amount;
    std::string explanation;
    int value = 0;
};
