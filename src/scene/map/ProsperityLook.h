#pragma once

#include "sample/role/Player.h"

// The colour and the bar that show a player's prosperity, by its percentage of the limit.
struct ProsperityLook {
    engine::Color3 color;
    const char* bar;

    static ProsperityLook of(float percent)
    {
        if (percent > 80)
            return { Player::boomColorGreen, "prosperous_progress_up_3.png" };
        if (percent > 20)
            return { Player::boomColorYellow, "prosperous_progress_up_1.png" };
        return { Player::boomColorRed, "prosperous_progress_up_2.png" };
    }

    // Tags of the labels and the bar on each panel that shows prosperity.
    enum Part { Value = 23, Limit, Track };
    static void show(engine::Node& panel, int prosperity, int most);
};
