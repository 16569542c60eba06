#pragma once

#include "engine/scene/Node.h"

#include <vector>

// Rows that show what the player owns: gems and honour coins with the way to more, and each resource, which opens to what
// can be bought for it.
class ResourceRows {
public:
    static std::int64_t protectedAmount(); // what the warehouses keep of each resource from attackers
    static engine::Ref<engine::Node> createGems();
    static engine::Ref<engine::Node> createHonourCoins();
    // 1 metal to 5 money
    static engine::Ref<engine::Node> createResource(int kind);
    static engine::Ref<engine::Node> createOffers(const std::vector<int>& props);
};
