#pragma once

#include "sample/island/EnemyTroop.h"

namespace engine {
class Node;
}

// A place of an enemy's fleet, as the panels show it that tell of an enemy.
struct EnemyCell {
    static constexpr int places = 6;

    static void clear(const engine::Node& cell);
    static void show(const engine::Node& cell, const CheckPointTroopInfo& troop, int number);
    static void show(const engine::Node& cell, int ship, int number); // whose values aren't known
};
