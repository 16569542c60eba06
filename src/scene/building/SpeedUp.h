#pragma once

#include <cstdint>
#include <functional>
#include <string>

// Asks the player before he pays gems, unless he has switched off the question for this kind of purchase.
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

    // Tells the current price. The open question calls this again and again, and closes when the price is 0. The
    // function mustn't use the screen that asks, which can be gone by then.
    using Price = std::function<int()>;
    using SecondsLeft = std::function<int()>;

    // Tells how long a job still takes. With the question before payments switched off, adds the price, since a tap pays
    // it at once.
    static std::string describe(int secondsLeft, Kind kind);
    // Asks whether to finish a job for gems. With `ownsItems`, the question adds that the player has items that shorten
    // the job.
    static void ask(const SecondsLeft& left, Kind kind, std::function<void()> finish, bool ownsItems = false);
    static void askToSkip(const SecondsLeft& left, const char* textKey, const char* buttonKey, Kind kind, std::function<void()> pay);
    static void askForNow(const Price& price, const char* textKey, const char* buttonKey, Kind kind, std::function<void()> pay);

    static void askForGems(int price, const char* textKey, const char* buttonKey, Kind kind, std::function<void()> pay);
    static void askWith(const std::string& text, std::int64_t price, const char* buttonKey, Kind kind, std::function<void()> pay);
};
