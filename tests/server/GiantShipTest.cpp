#include "server/PlayerState.h"
#include "server/RealmState.h"

#include <gtest/gtest.h>

using namespace practice;

TEST(GiantShipTest, EachRoundBringsChallengesAndOnlyWhoIsDoneBeginsAnew)
{
    constexpr int now = 1'000'000'000, round = 2160;
    PlayerState player = PlayerState::settled(now);
    player.realm->calendar.begunAt = now;
    player.advance(now + 1);
    EXPECT_EQ(player.giantShip.challenges, GiantShipState::mostChallenges);
    player.giantShip.ship = 40;
    player.giantShip.challenges = 0;
    player.advance(now + round);
    EXPECT_EQ(player.giantShip.ship, 40);
    EXPECT_EQ(player.giantShip.challenges, GiantShipState::mostChallenges);
    player.giantShip.ship = 101;
    player.advance(now + round + 1);
    EXPECT_EQ(player.giantShip.ship, 101) << "he may look at what he has done";
    player.advance(now + 2 * round);
    EXPECT_EQ(player.giantShip.ship, 1);
}
