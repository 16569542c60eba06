#pragma once

struct ArenaRules {
    static constexpr int fightsADay = 5; // for players without VIP; each VIP level adds one more
    static constexpr int secondsBetweenFights = 600;
};
