/*
 * Checks that a finished building raises the current prosperity by as much as the highest one, so
 * that the gap left by a fight stays the same, and that the change is marked as news.
 */
#include "client/ClientHelpers.h"
#include "server/PlayerState.h"

#include <gtest/gtest.h>

using practice::PlayerState;

TEST(Prosperity, GrowsWithBuildingsAndKeepsWhatAFightHasCost)
{
    constexpr int lost = 5;
    const int now = client::currentTimeSeconds();
    PlayerState player = PlayerState::newcomer(now);
    const int before = player.mostProsperity;
    ASSERT_GT(before, lost);
    EXPECT_EQ(player.prosperity, before);

    player.prosperity -= lost;
    player.buildings[0].seconds = 10;
    player.buildings[0].endsAt = now + 10;
    player.advance(now + 11);
    EXPECT_GT(player.mostProsperity, before);
    EXPECT_EQ(player.prosperity, player.mostProsperity - lost);
    EXPECT_TRUE(player.news.prosperity);
}
