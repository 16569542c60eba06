#pragma once

// What players can fetch each day
struct DailyGifts {
    // The day's points that open each box of "Daily deeds"
    static constexpr int boxPoints[] { 30, 50, 80, 100 };
    static constexpr int contentsOfBoxes = 53000; // plus a box's number from 1: the id of its contents in playerInfoScene.xml
    // The hours at which the galley serves energy
    static constexpr int lunch = 12;
    static constexpr int dinner = 18;
};
