/*
 * Holds the wait between arena fights: 600 seconds, ten minutes.
 */
#pragma once

struct ArenaRules {
    static constexpr int secondsBetweenFights = 600;
};
