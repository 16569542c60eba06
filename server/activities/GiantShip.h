#pragma once

#include <array>
#include <set>

namespace practice {

struct Area;
extern const Area giantShipArea;

// How far a player has come against the giant ships
struct GiantShipState {
    enum Attribute { Damage, CriticalChance, CriticalDamage, Gold, attributes };
    static constexpr int props = 4;
    static constexpr int mostChallenges = 10;

    int round = -1;
    int ship = 1; // that he fights, one more than he has sunk
    int damage = 0; // to that one
    int sunkAt = 0; // the last one
    int gold = 0;
    std::array<int, attributes> levels { 1, 1, 1, 1 };
    std::set<int> claimed; // rewards, by how many ships they ask for

    int challenges = 0;
    int nextAt = 0; // one comes back
    bool isFighting = false;
    std::array<bool, props> bought {}; // for the challenge that is on
    std::array<bool, props> paid {}; // and not used up: a challenge can break off
};

} // namespace practice
