#pragma once

#include <string>

class AllianceIsland;

// What an island brings the alliance that holds it: more strength for all members, or experience for the alliance's skills
struct IslandBonus {
    static IslandBonus of(const AllianceIsland& island);
    // The bonus of the island that the player's alliance holds; empty if it holds none
    static IslandBonus ofOwn();

    std::string icon;
    std::string amount;
    std::string explanation;
    int value = 0;
};
