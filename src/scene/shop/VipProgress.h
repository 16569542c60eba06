#pragma once

#include "engine/scene/Node.h"

#include <string>

// Shows the player's VIP level, and how far the next one is.
struct VipProgress {
    static constexpr int highestLevel = 10;

    static std::string iconOf(int level);
    // Fills a panel whose nodes have the same tags as those of buy_vip.ccbi.
    static void flushVipProgress(engine::Node& panel);
};
