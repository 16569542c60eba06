#include "client/ClientHelpers.h"
#include "server/PlayerState.h"

#include <gtest/gtest.h>

#include <algorithm>

using practice::PlayerState;

TEST(TasksTest, ANewLevelCountsWhereATaskAsksForOne)
{
    constexpr int levelTen = 44010;
    PlayerState player = PlayerState::newcomer(client::currentTimeSeconds());
    player.tasks = { { levelTen, false, 1, 10 } };
    player.addExp(100000);
    EXPECT_EQ(player.tasks.front().have, std::min(player.level, 10));
    EXPECT_GT(player.level, 1);
    EXPECT_TRUE(player.news.tasks.contains(levelTen));
}
