#include "server/PlayerState.h"

#include <gtest/gtest.h>

using namespace practice;

namespace {

constexpr int now = 1'000'000'000, day = 24 * 3600;

PlayerState captain()
{
    PlayerState player = PlayerState::captain(now);
    player.advance(now + 1);
    return player;
}

} // namespace

TEST(NewDayTest, BringsNewPlanes)
{
    PlayerState player = captain();
    player.planes = 0;
    player.advance(now + 2);
    EXPECT_EQ(player.planes, 0);
    player.advance(now + day);
    EXPECT_EQ(player.planes, 3);
}

TEST(NewDayTest, GivesBackAShareOfGemsOnlyWhereItIsSomething)
{
    for (int spent : { 9, 10 }) {
        PlayerState player = captain();
        player.gemDays.shares.clear();
        player.payGems(spent);
        player.advance(now + day);
        EXPECT_EQ(player.gemDays.shares.empty(), spent < 10) << spent;
    }
}
