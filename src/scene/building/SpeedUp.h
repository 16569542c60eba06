#pragma once

#include <cstdint>
#include <functional>
#include <string>

// Asks for gems, unless the player doesn't want to be asked about this kind of purchase any more.
class SpeedUp {
public:
    enum Kind {
        Energy = 1,
        Leadership = 2,
        Draws = 2,
        Ships = 3,
        Buildings = 4,
        Research = 5,
        Fleets = 6,
        Repairs = 7,
        AtOnce = 9,
        Horns = 10,
        OfficerBoxes = 12,
        NoKind = -1
    };

    // A job that takes so many seconds more.
    static void ask(int seconds, Kind kind, std::function<void()> finish);
    static void askForGems(int price, const char* textKey, const char* buttonKey, Kind kind, std::function<void()> pay);
    static void askWith(const std::string& text, std::int64_t price, const char* buttonKey, Kind kind, std::function<void()> pay);
};
