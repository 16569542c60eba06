#pragma once

#include "common/ActivityTerms.h"

#include <array>
#include <set>

namespace practice {

class PlayerState;

struct GiantShipState {
    using Owner = PlayerState;
    using enum TapAttribute::Attribute;
    static constexpr int props = 4;
    static constexpr int mostChallenges = 10;

    int round = -1;
    int ship = 1; // number of the ship that the player fights, one more than he has sunk
    int damage = 0; // damage that the player has done to the ship he fights
    int sunkAt = 0; // when the player last sank a ship
    int gold = 0;
    std::array<int, attributes> levels { 1, 1, 1, 1 };
    std::set<int> claimed; // rewards that the player has taken, by how many sunk ships they ask for

    int challenges = 0;
    int nextAt = 0; // when the player gets back one of the challenges that he has used up
    bool isFighting = false;
    std::array<bool, props> bought {}; // things that the player has bought for the challenge that is on
    std::array<bool, props> paid {}; // things that are paid for and not used up, as when a challenge has broken off
};

} // namespace practice
