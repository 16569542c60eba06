#pragma once

#include "sample/island/DamageShip.h"

#include <vector>

// Lists of damaged ships, as the server sends them. The repair of ships that torpedoes have hit costs less, so
// they have entries of their own.
struct DamagedShips {
    using List = std::vector<engine::Ref<DamageShip>>;
    static void read(List& list, client::IoBuffer* buffer);
    // Reads which ships a repair has left, and returns how many kinds of ships have changed.
    static int update(List& list, client::IoBuffer* buffer);
};
