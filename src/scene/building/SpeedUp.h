#pragma once

#include <cstdint>
#include <functional>
#include <string>

// Asks for gems, unless the player doesn't want to be asked about this kind of purchase any more.
class SpeedUp {
public:
    enum Kind {
        Reputation = 0,
        Energy = 1,
        Purchases = 2,
        Leadership = 2,
        Draws = 2,
        Ships = 3,
        Buildings = 4,
        Research = 5,
        Fleets = 6,
        Repairs = 7,
        Sweeps = 8,
        AtOnce = 9,
        Horns = 10,
        OfficerBoxes = 12,
        NoKind = -1
    };

    // Both change while the question stands: it tells what is taken now, and closes once nothing is left to pay for. They must not
    // count on the screen that asks.
    using Price = std::function<int()>;
    using SecondsLeft = std::function<int()>;

    // How long a job takes, with the price of finishing it at once where a tap takes that without a question
    static std::string describe(int secondsLeft, Kind kind);
    // A job that takes so many seconds more. Items that the player owns may shorten it, too.
    static void ask(const SecondsLeft& left, Kind kind, std::function<void()> finish, bool ownsItems = false);
    static void askToSkip(const SecondsLeft& left, const char* textKey, const char* buttonKey, Kind kind, std::function<void()> pay);
    static void askForNow(const Price& price, const char* textKey, const char* buttonKey, Kind kind, std::function<void()> pay);

    static void askForGems(int price, const char* textKey, const char* buttonKey, Kind kind, std::function<void()> pay);
    static void askWith(const std::string& text, std::int64_t price, const char* buttonKey, Kind kind, std::function<void()> pay);
};
