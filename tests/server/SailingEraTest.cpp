/*
 * Follows a point of the sailing era from to do to done. Deeds are noted or the player's state is
 * changed first, and the step is looked at after the next advance, which takes them into account.
 * Both tests let the calendar begin at a fixed time, so the rounds don't depend on the real clock.
 */
#include "server/activities/SailingEra.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/activities/Calendar.h"
#include "server/activities/GemDays.h"
#include "server/officers/OfficersState.h"
#include "server/tasks/Deeds.h"

#include <gtest/gtest.h>

using namespace practice;

TEST(SailingEraTest, APointIsDoneOnceAndEachRoundBeginsAnew)
{
    constexpr int now = 1'000'000'000;
    PlayerState player = PlayerState::settled(now);
    player.realm->part<CalendarState>().begunAt = now;
    player.advance(now + 1);
    EXPECT_EQ(player.part<SailingEraState>().step, SailingEraState::ToDo) << "what he had done before doesn't count";
    note(player, Deed::Ship, 5);
    player.advance(now + 2);
    EXPECT_EQ(player.part<SailingEraState>().step, SailingEraState::Done);
    // An hour after the calendar began a new round has started, and the five ships noted in the
    // last one no longer count.
    player.advance(now + 3600);
    EXPECT_EQ(player.part<SailingEraState>().step, SailingEraState::ToDo);
}

TEST(SailingEraTest, OnlyTheDeedThatAPointNamesCounts)
{
    constexpr int now = 1'000'000'000;
    const struct {
        int point;
        // Something close to what the point asks for, which must leave it to do. act is the real
        // thing, and has to complete it.
        void (*resemble)(PlayerState& player);
        void (*act)(PlayerState& player);
    } cases[] {
        { 5, [](PlayerState& player) { note(player, Deed::Duel); }, [](PlayerState& player) { note(player, Deed::ArenaFight); } },
        { 8, [](PlayerState& player) { player.part<OfficersState>().chips[61001] += 30; },
            [](PlayerState& player) { note(player, Deed::Search); } },
        { 10, [](PlayerState& player) { player.addVipPoints(500); },
            [](PlayerState& player) { player.part<GemDaysState>().bought += 100; } },
    };
    for (const auto& one : cases) {
        PlayerState player = PlayerState::settled(now);
        player.realm->part<CalendarState>().begunAt = now;
        player.advance(now + 1);
        // Set after the first advance, so that the case replaces whatever point that advance has
        // left. The count is set back with it.
        player.part<SailingEraState>().point = one.point;
        player.part<SailingEraState>().countedFrom = 0;
        one.resemble(player);
        player.advance(now + 2);
        EXPECT_EQ(player.part<SailingEraState>().step, SailingEraState::ToDo) << one.point;
        one.act(player);
        player.advance(now + 3);
        EXPECT_EQ(player.part<SailingEraState>().step, SailingEraState::Done) << one.point;
    }
}
