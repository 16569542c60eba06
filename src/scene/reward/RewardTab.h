#pragma once

#include "engine/scene/Node.h"

#include <array>

// A tab of the welfare hub, with its page. The screen of daily rewards has some of the same tabs.
struct RewardTab {
    enum Id { Login, Activation, Lotto, Energy, GiftCode, Limited, Recruit, Comrades, GrowthPlan, count };
    static const std::array<RewardTab, count> all;

    const char* caption;
    const char* picture;
    engine::Ref<engine::Node> (*makePage)(engine::Size size);
    bool (*waits)(); // whether the player can take something on the tab's page now
    bool (*isOffered)();
};
