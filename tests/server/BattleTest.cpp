#include "server/Battle.h"

#include <gtest/gtest.h>

using namespace practice;

namespace {

constexpr int battleship = 10001;
constexpr int battles = 100;

// Against a few more of the same ships
int victories(const PlayerState& player)
{
    const std::vector<FleetState> fleet { { battleship, 50, 0 }, { battleship, 50, 1 } };
    const std::vector<FleetState> other { { battleship, 56, 0 }, { battleship, 56, 1 } };
    int won = 0;
    for (unsigned seed = 0; seed < battles; ++seed)
        won += Battle(BattleSide::of(player, fleet), { "Boris", 1, { BattleSide::ships(other) } }, seed).attackerWins();
    return won;
}

} // namespace

TEST(BattleTest, ResearchAndSkillsMakeAFleetStronger)
{
    constexpr int tenLevels = 10;
    const PlayerState plain;
    const int usual = victories(plain);

    for (int technology : { 1100, 1101, 1108 }) { // attack, defence and life of battleships
        PlayerState researcher;
        researcher.buildings[2] = { .sid = 8, .level = tenLevels, .researched = { { technology, tenLevels } } };
        EXPECT_GT(victories(researcher), usual) << technology;
    }
    PlayerState commander;
    commander.skills[1001] = tenLevels;
    EXPECT_GT(victories(commander), usual);

    PlayerState other;
    other.skills[1002] = tenLevels; // of submarines
    EXPECT_EQ(victories(other), usual);
}
