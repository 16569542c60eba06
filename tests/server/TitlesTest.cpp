/*
 * Tests how a title is won, worn and lost again. winTitle() can give it an end, advance() takes it
 * away when that time comes, and takeNews() tells the player. TitlesState keeps what is won apart
 * from what is worn, and only the title worn helps in battle.
 */
#include "server/sea/Battle.h"
#include "server/tasks/Deeds.h"
#include "server/titles/TitlesState.h"

#include <gtest/gtest.h>

#include <algorithm>

using namespace practice;

TEST(TitlesTest, OneIsWonByDeedsAndHelpsInBattleUntilItEnds)
{
    constexpr int destroyer = 10004, attack = 100, deckhand = 1;
    constexpr int now = 1'800'000'000;
    PlayerState player = PlayerState::settled(now);
    player.advance(now);
    note(player, Deed::Victory, 10);
    player.takeNews(now);
    EXPECT_TRUE(player.part<TitlesState>().won.contains(deckhand));

    const Template& ship = *Catalog::shipped().find("propFactory", destroyer);
    // Builds the side anew at each call, because the title worn may have changed since the last
    // one.
    auto bonus = [&] { return BattleSide::of(player, {}).bonusOf(ship, 0, attack); };
    int without = bonus();
    player.part<TitlesState>().worn = deckhand;
    EXPECT_EQ(bonus(), without + 1);

    // Winning the title again with a time gives it an end, and it is gone at that very second.
    winTitle(player, deckhand, now + 60);
    player.advance(now + 60);
    EXPECT_EQ(player.part<TitlesState>().worn, 0);
    EXPECT_EQ(bonus(), without);
}

TEST(TitlesTest, WhoWinsOneAgainBeforeHeHearsOfItsEndGoesOnWearingIt)
{
    constexpr int masterDuellist = 17, now = 1'800'000'000, pushNotice = 85;
    for (bool winsAgain : { true, false }) {
        PlayerState player = PlayerState::settled(now);
        player.advance(now);
        winTitle(player, masterDuellist, now + 60);
        player.part<TitlesState>().worn = masterDuellist;
        // Empties the news, so that what is counted below comes from the end of the title.
        player.takeNews(now);
        player.advance(now + 60);
        if (winsAgain)
            winTitle(player, masterDuellist, now + 120);
        EXPECT_EQ(player.part<TitlesState>().worn, winsAgain ? masterDuellist : 0);
        const std::vector<Push> news = player.takeNews(now + 60);
        // The first byte of a push is its number. The bool counts as 0 or 1: one notice if the
        // title is lost, none if it was won back in time.
        EXPECT_EQ(std::ranges::count(news, pushNotice, [](const Push& push) { return push.payload.unread().front(); }), !winsAgain);
    }
}

TEST(TitlesTest, WhoIsInventedWearsTheHighestThatHeHas)
{
    constexpr int deckhand = 1, champion = 19, king = 20, now = 1'800'000'000;
    PlayerState player = PlayerState::settled(now);
    player.part<TitlesState>() = {};
    winTitle(player, deckhand);
    EXPECT_EQ(player.part<TitlesState>().worn, 0); // a real player chooses his title himself
    player.past = Past::Stranger;
    winTitle(player, king, now + 60);
    // Champion is won later but is lower, 19 against 20, so it waits until king ends.
    winTitle(player, champion);
    EXPECT_EQ(player.part<TitlesState>().worn, king);
    player.advance(now + 60);
    EXPECT_EQ(player.part<TitlesState>().worn, champion);
}
