#pragma once

#include "sample/island/DamageShip.h"

#include <vector>

// Reads the server's lists of damaged ships. Ships that torpedoes have hit get entries of their own, since their repair costs less.
struct DamagedShips {
    using List = std::vector<engine::Ref<DamageShip>>;
    static void read(List& list, client::IoBuffer* buffer);
    // Reads which ships a repair has left, and returns how many kinds of ships have changed.
    static int update(List& list, client::IoBuffer* buffer);
};
