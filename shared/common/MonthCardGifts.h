#pragma once

// What a month card brings its owner
struct MonthCardGifts {
    // Each day
    static constexpr int gems = 50;
    static constexpr int reputation = 100;
    // All the time, in percent
    static constexpr int moreExperience = 5; // from battles
    static constexpr int lessTime = 5; // for buildings, research and ships
};
