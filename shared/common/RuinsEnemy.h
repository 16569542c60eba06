#pragma once

#include "client/ServerRandom.h"

#include <array>
#include <utility>
#include <vector>

// Draws the enemy fleets at a point in the ruins. Client and server get the same result, since they start with the same
// seed.
struct RuinsEnemy {
    struct Stack {
        int place = 0; // place in the formation, from 1 to 6
        int ship = 0;
        int attack = 0;
        int life = 0;
        int number = 0;
    };
    using Group = std::array<Stack, 6>;

    // Each row is a stack that can be drawn, in six numbers: 0, ship, attack, life, number of ships, and by how much that
    // number varies.
    static std::vector<Group> draw(const std::vector<int>& rows, int groups, int seed)
    {
        constexpr std::size_t rowLength = 6;
        std::vector<Group> enemy(rows.size() < rowLength ? 0 : static_cast<std::size_t>(groups));
        client::ServerRandom random(seed);
        for (Group& group : enemy) {
            for (Stack& stack : group) {
                const int* row
                    = &rows[rowLength * static_cast<std::size_t>(random.randomInt(0, static_cast<int>(rows.size() / rowLength)))];
                stack = { 0, row[1], row[2], row[3], row[4] + random.randomInt(-row[5], row[5]) };
            }
            // Each stack gets a random free place from 1 to 6, the last stack first. With a few seeds, the generator would never name all
            // places, so the free ones are then taken in turn.
            constexpr int mostDraws = 1000; // all other seeds need 119 at most
            std::array<bool, 7> taken {};
            std::size_t next = group.size();
            for (int draws = 0; next > 0; ++draws)
                if (int place = draws < mostDraws ? random.randomInt(1, 7) : draws % 6 + 1;
                    !std::exchange(taken[static_cast<std::size_t>(place)], true))
                    group[--next].place = place;
        }
        return enemy;
    }
};
