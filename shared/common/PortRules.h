#pragma once

struct PortRules {
    static constexpr int mostBuildQueues = 7; // buildings on which a player can work at the same time, if his VIP level allows it
};
