#pragma once

#include <functional>

// Repeats points that have been won with all stars, without a battle.
struct Sweep {
    // Asks for tickets and gems, unless the player doesn't want to be asked, and sends the order.
    static void ask(int point, int times);
    // The question alone. Offers energy or gems where they are missing.
    static void ask(int times, bool costsEnergy, std::function<void()> send);
};
