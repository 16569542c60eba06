#pragma once

#include <cstdio>
#include <iterator>
#include <string>

// An officer's skill in battle. Game and server both read it from the key of its text: "officer_skill_4_2" is the
// second degree of craft 4.
struct OfficerSkill {
    static constexpr int fullHolds = 4; // this craft gives all ships of the officer's fleet more room for cargo
    static constexpr int awakenedFullHolds = 10; // percent that awakening the officer adds to this craft

    static OfficerSkill of(const std::string& key)
    {
        constexpr int percents[] { 0, 5, 10, 15, 25, 40 };
        int craft = 0;
        unsigned degree = 0;
        if (std::sscanf(key.c_str(), "officer_skill_%d_%u", &craft, &degree) != 2 || degree >= std::size(percents))
            return {};
        return { craft, percents[degree] };
    }

    int craft = 0; // number of the craft, as in the text's key; 0 if the officer has no skill
    int percent = 0;
};
