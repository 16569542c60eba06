#pragma once

#include "sample/island/EnemyTroop.h"

namespace engine {
class Node;
}

// Fills a cell of a panel that shows an enemy's fleet, with ships of one kind.
struct EnemyCell {
    static constexpr int places = 6;

    static void clear(const engine::Node& cell);
    static void show(const engine::Node& cell, const CheckPointTroopInfo& troop, int number);
    static void show(const engine::Node& cell, int ship, int number); // for ships whose attack and life the game doesn't know
};
