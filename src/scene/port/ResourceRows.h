#pragma once

#include "engine/scene/Node.h"

#include <vector>

// Rows that show how much the player owns: gems, honour coins, and each resource, which unfolds to props that bring
// more.
class ResourceRows {
public:
    static std::int64_t protectedAmount(); // how much of each resource the warehouses save from attackers
    static engine::Ref<engine::Node> createGems();
    static engine::Ref<engine::Node> createHonourCoins();
    // `kind` counts resources from 1, metal, to 5, money.
    static engine::Ref<engine::Node> createResource(int kind);
    static engine::Ref<engine::Node> createOffers(const std::vector<int>& props);
};
