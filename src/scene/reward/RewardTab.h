#pragma once

#include "engine/scene/Node.h"

#include <array>

// A page of what the days bring. The welfare hub has all of them, the screen of daily rewards those that wait most often.
struct RewardTab {
    enum Id { Login, Activation, Lotto, Energy, GiftCode, Limited, Recruit, Comrades, GrowthPlan, count };
    static const std::array<RewardTab, count> all;

    const char* caption;
    const char* picture;
    engine::Ref<engine::Node> (*makePage)(engine::Size size);
    bool (*waits)(); // for the player to take something there
    bool (*isOffered)();
};
