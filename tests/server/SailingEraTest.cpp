#include "server/PlayerState.h"
#include "server/RealmState.h"

#include <gtest/gtest.h>

using namespace practice;

TEST(SailingEraTest, APointIsDoneOnceAndEachRoundBeginsAnew)
{
    constexpr int now = 1'000'000'000;
    PlayerState player = PlayerState::settled(now);
    player.realm->calendar.begunAt = now;
    player.advance(now + 1);
    EXPECT_EQ(player.sailingEra.step, SailingEraState::ToDo) << "what he had done before doesn't count";
    player.note(Deed::Ship, 5);
    player.advance(now + 2);
    EXPECT_EQ(player.sailingEra.step, SailingEraState::Done);
    player.advance(now + 3600);
    EXPECT_EQ(player.sailingEra.step, SailingEraState::ToDo);
}
