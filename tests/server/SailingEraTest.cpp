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

TEST(SailingEraTest, OnlyTheDeedThatAPointNamesCounts)
{
    constexpr int now = 1'000'000'000;
    const struct {
        int point;
        void (*resemble)(PlayerState& player);
        void (*act)(PlayerState& player);
    } cases[] {
        { 5, [](PlayerState& player) { player.note(Deed::Duel); }, [](PlayerState& player) { player.note(Deed::ArenaFight); } },
        { 8, [](PlayerState& player) { player.officers.chips[61001] += 30; }, [](PlayerState& player) { player.note(Deed::Search); } },
        { 10, [](PlayerState& player) { player.addVipPoints(500); }, [](PlayerState& player) { player.gemDays.bought += 100; } },
    };
    for (const auto& one : cases) {
        PlayerState player = PlayerState::settled(now);
        player.realm->calendar.begunAt = now;
        player.advance(now + 1);
        player.sailingEra.point = one.point;
        player.sailingEra.countedFrom = 0;
        one.resemble(player);
        player.advance(now + 2);
        EXPECT_EQ(player.sailingEra.step, SailingEraState::ToDo) << one.point;
        one.act(player);
        player.advance(now + 3);
        EXPECT_EQ(player.sailingEra.step, SailingEraState::Done) << one.point;
    }
}
