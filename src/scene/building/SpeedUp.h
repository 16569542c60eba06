#pragma once

#include <functional>

// Asks for gems, unless the player doesn't want to be asked about this kind of purchase any more.
class SpeedUp {
public:
    enum Kind { Ships = 3, Buildings = 4, Research = 5, AtOnce = 9, NoKind = -1 };

    // A job that takes so many seconds more.
    static void ask(int seconds, Kind kind, std::function<void()> finish);
    static void askForGems(int price, const char* textKey, const char* buttonKey, Kind kind, std::function<void()> pay);
};
