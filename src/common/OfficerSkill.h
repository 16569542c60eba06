#pragma once

#include <cstdio>
#include <iterator>
#include <string>

// What an officer does in battle, as the key of its text tells: "officer_skill_4_2" is the second degree of the fourth craft.
// Game and server both work it out.
struct OfficerSkill {
    static constexpr int fullHolds = 4; // a craft: all ships of his fleet have more room
    static constexpr int awakenedFullHolds = 10; // and that much more, in percent, once he is awakened

    static OfficerSkill of(const std::string& key)
    {
        constexpr int percents[] { 0, 5, 10, 15, 25, 40 };
        int craft = 0;
        unsigned degree = 0;
        if (std::sscanf(key.c_str(), "officer_skill_%d_%u", &craft, &degree) != 2 || degree >= std::size(percents))
            return {};
        return { craft, percents[degree] };
    }

    int craft = 0; // from 1; 0: none
    int percent = 0;
};
