#pragma once

#include "sample/island/DamageShip.h"

#include <vector>

// Lists of damaged ships, as the server tells them. Ships hit by torpedoes are repaired for less, so they stand for themselves.
struct DamagedShips {
    using List = std::vector<engine::Ref<DamageShip>>;
    static void read(List& list, client::IoBuffer* buffer);
    // What a repair has left of some kinds of ships. Returns of how many kinds.
    static int update(List& list, client::IoBuffer* buffer);
};
