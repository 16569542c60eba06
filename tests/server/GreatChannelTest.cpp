#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/channel/ChannelPeriods.h"

#include <gtest/gtest.h>

using namespace practice;

TEST(GreatChannelTest, EachPointBelongsToOneDegree)
{
    std::set<int> all;
    for (int degree : { 1, 2, 3 }) {
        std::vector<int> points = pointsOfDegree(degree);
        EXPECT_EQ(points.size(), 3u);
        all.insert(points.begin(), points.end());
    }
    EXPECT_EQ(all.size(), 9u);
    EXPECT_TRUE(pointsOfDegree(4).empty());
}

TEST(GreatChannelTest, APeriodTakesItsDegreeAlongAndLeavesARankOnce)
{
    constexpr int now = 1'000'000'000;
    PlayerState player = PlayerState::settled(now);
    ChannelPeriodState& period = player.realm->channel;
    beginChannel(*player.realm, now);
    player.advance(now + 1);
    player.channel.degree = 1;
    player.channel.points = { { .sid = 7001, .state = ChannelPointState::ChestReady, .stars = 3 } };
    for (int i = 0; i < 3; ++i) {
        int next = period.nextAt;
        player.realm->advance(period.endsAt);
        player.realm->advance(next);
        player.advance(next);
        EXPECT_EQ(player.channel.degree, 0);
        EXPECT_TRUE(player.channel.points.empty());
    }
    EXPECT_EQ(player.channel.lastRank, 0);
}
