#pragma once

#include "engine/base/Callback.h"

// A sweep repeats a point without a battle, if the player has won all of its stars.
struct Sweep {
    // Asks whether to pay with tickets and gems, unless the player has switched this question off, and sends the order.
    static void ask(int point, int times);
    // Calls `send` once the player agrees to pay, or at once if he has switched this question off. Offers energy or gems
    // if he has too few.
    static void ask(int times, bool costsEnergy, const engine::Callback<engine::Object*>& send);
};
