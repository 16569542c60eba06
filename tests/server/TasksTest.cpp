/*
 * Tests how tasks, daily orders and achievements follow what a player does. Their state lies in
 * the parts of a PlayerState, so no server or realm is set up here. A deed arrives through note()
 * or through a change such as addExp(), while checkTasks() compares the tasks with what the player
 * already has. What changed is gathered in player.news, which some tests empty first so that only
 * the step under test can fill it. The sids and kinds are those of the shipped catalog.
 */
#include "client/ClientHelpers.h"
#include "common/TaskSid.h"
#include "server/PlayerState.h"
#include "server/campaign/CampaignState.h"
#include "server/tasks/Achievements.h"
#include "server/tasks/Deeds.h"
#include "server/tasks/TasksState.h"
#include "server/titles/TitlesState.h"

#include <gtest/gtest.h>

#include <algorithm>

using practice::PlayerState;

TEST(TasksTest, ANewLevelCountsWhereATaskAsksForOne)
{
    constexpr int levelTen = 44010;
    PlayerState player = PlayerState::newcomer(client::currentTimeSeconds());
    practice::TasksState& state = player.part<practice::TasksState>();
    // The task begins at 1 of 10, the level of a newcomer.
    state.tasks = { { levelTen, false, 1, 10 } };
    player.addExp(100000);
    // Progress stops at what is wanted: a player of level 12 would have 10, not 12.
    EXPECT_EQ(state.tasks.front().have, std::min(player.level, 10));
    EXPECT_GT(player.level, 1);
    EXPECT_TRUE(player.news.tasks.contains(levelTen));
}

TEST(TasksTest, AReputationThatRisesMovesItsAchievementAtOnce)
{
    constexpr int honoured = 44;
    PlayerState player = PlayerState::newcomer(client::currentTimeSeconds());
    // The first check reports whatever a newcomer has already reached. Once that is cleared, an
    // entry in the news can only come from addReputation().
    checkTasks(player);
    player.news = {};
    player.addReputation(100'000);
    EXPECT_TRUE(player.news.achievements.contains(honoured));
}

// A newcomer can't make items, fight in the arena or help friends, so no daily order asks him to.
TEST(TasksTest, NobodyIsOrderedWhatHeCannotDoYet)
{
    constexpr int toMakeItems = 51303, toFightInTheArena = 51401, toHelpFriends = 51503;
    PlayerState player = PlayerState::newcomer(1'000'000'000);
    // One draw without these orders would prove little, so thirty are looked at.
    for (int draws = 0; draws < 30; ++draws) {
        drawOrders(player);
        for (int order : { toMakeItems, toFightInTheArena, toHelpFriends })
            EXPECT_EQ(std::ranges::count(player.part<practice::TasksState>().daily.orders, order, &practice::TaskState::sid), 0);
    }
}

TEST(TasksTest, NobodyIsOrderedToRaiseWhatIsAtItsEnd)
{
    // Daily orders of these kinds have sids from 50400 and 50800. The next hundred asks for the same deed three times.
    constexpr int upgrade = 504, research = 508;
    constexpr int researchCentre = 8, reputation = 7;
    PlayerState player = PlayerState::newcomer(1'000'000'000);
    practice::TasksState& state = player.part<practice::TasksState>();
    // Dividing by 100 strips the order's own number: 50403 gives 504. The kind after it counts
    // too, because it asks for the same deed. The search returns at the first hit and leaves those
    // orders in place, which the code further down relies on.
    auto isOrdered = [&player, &state](int kind) {
        for (int draws = 0; draws < 30; ++draws) {
            drawOrders(player);
            for (const practice::TaskState& order : state.daily.orders)
                if (order.sid / 100 == kind || order.sid / 100 == kind + 1)
                    return true;
        }
        return false;
    };
    EXPECT_FALSE(isOrdered(research)) << "without a centre";
    player.buildings[2] = { researchCentre, 1 };
    // With every building at its maxLevel there is nothing left to upgrade. This also raises the
    // centre, so its level can't be what stands in the way of research.
    for (auto& [site, building] : player.buildings)
        building.level = building.data().number("maxLevel");
    player.reputationLevel = reputation;
    // Each technology stands at 7, as high as the player's reputation. The next step would be 8,
    // which he may not take yet.
    for (const auto& [sid, technology] : practice::Catalog::shipped().all("technologyFactory"))
        player.buildings[2].researched[sid] = reputation;
    EXPECT_FALSE(isOrdered(upgrade));
    EXPECT_FALSE(isOrdered(research)) << "above his reputation";
    player.reputationLevel = reputation + 1;
    // This has to be an ASSERT: without such an order the find_if() below would return the end,
    // which must not be dereferenced.
    ASSERT_TRUE(isOrdered(research));

    // From here on, all research is done: only a daily order for it that the player has accepted stays.
    auto isResearch = [](const practice::TaskState& order) { return order.sid / 100 == research || order.sid / 100 == research + 1; };
    const int accepted = std::ranges::find_if(state.daily.orders, isResearch)->sid;
    // Each technology is now at 8, again level with the reputation, so no research is possible.
    for (auto& [sid, level] : player.buildings[2].researched)
        level = reputation + 1;
    acceptOrder(player, accepted);
    note(player, practice::Deed::Research);
    EXPECT_TRUE(std::ranges::any_of(state.daily.orders, isResearch)) << "one that is accepted stays";
    // Once it is given up, the order loses its protection, and the next deed clears it away.
    cancelOrder(player);
    player.news = {};
    note(player, practice::Deed::Research);
    EXPECT_TRUE(std::ranges::none_of(state.daily.orders, isResearch));
    // The order that can't be done is replaced or dropped, but the player is not left without any,
    // and the news tells the client of the new set.
    EXPECT_FALSE(state.daily.orders.empty());
    EXPECT_TRUE(player.news.tasks.contains(TaskSid::dailySet));
}

TEST(TasksTest, ExperienceEndsWithTheLastLevel)
{
    PlayerState player = PlayerState::newcomer(1'000'000'000);
    // The list has one entry for each level, so its size is the last level. Experience gained
    // there is dropped: 5 stays 5 and doesn't become 1005.
    player.level = static_cast<int>(practice::Catalog::shipped().rules("roleFactory").list("level_exps").size());
    player.exp = 5;
    player.addExp(1000);
    EXPECT_EQ(player.exp, 5);
}

TEST(TasksTest, ABattleThatWasWonCountsForEver)
{
    constexpr int rift = 21, sixthOfRift = 47106;
    constexpr int lastChapter = 10, lastOfCampaign = 46016, lastPoint = 2016;
    PlayerState player = PlayerState::newcomer(client::currentTimeSeconds());
    // Standing at the last point isn't a victory. While no stars are recorded, neither task may be
    // finished.
    player.part<practice::CampaignState>().currentPoint = lastPoint;
    player.part<practice::TasksState>().tasks = { { sixthOfRift, false, 0, 1 }, { lastOfCampaign, false, 0, 1 } };
    checkTasks(player);
    EXPECT_FALSE(finishTask(player, sixthOfRift));
    EXPECT_FALSE(finishTask(player, lastOfCampaign));
    // A chapter's stars are packed two bits to a battle, the first battle lowest. The sixth battle
    // begins at bit 2 * 5 = 10 and the sixteenth at bit 30, so each has one star here. Bit 30 is
    // the highest that can be set this way in a 32-bit int without touching its sign.
    player.part<practice::CampaignState>().stars = { { rift, 1 << 2 * 5 }, { lastChapter, 1 << 2 * 15 } };
    checkTasks(player);
    EXPECT_TRUE(finishTask(player, sixthOfRift));
    EXPECT_TRUE(finishTask(player, lastOfCampaign));
}

TEST(TasksTest, ABattleTellsHowFarTheWayThereIs)
{
    constexpr int eighthOfCampaign = 45108;
    PlayerState player = PlayerState::newcomer(client::currentTimeSeconds());
    practice::TasksState& state = player.part<practice::TasksState>();
    // Read from the right, the battles have 1, 2, 3 and 1 stars. Four battles are won, and the
    // seven stars don't matter.
    player.part<practice::CampaignState>().stars = { { 1, 0b01'11'10'01 } };
    state.tasks = { { eighthOfCampaign, false, 0, 1 } };
    checkTasks(player);
    // The check replaces the 0 of 1 from above by 4 of 8, so the player sees how many battles lie
    // before the eighth.
    EXPECT_EQ(state.tasks.back().have, 4);
    EXPECT_EQ(state.tasks.back().want, 8);
}

TEST(TasksTest, WhoHasRisenHasTheNextGoalBeforeHim)
{
    int now = client::currentTimeSeconds();
    for (auto begin : { PlayerState::captain, PlayerState::veteran }) {
        PlayerState player = begin(now);
        practice::TasksState& state = player.part<practice::TasksState>();
        player.advance(now);
        EXPECT_FALSE(state.tasks.empty());
        EXPECT_TRUE(std::ranges::none_of(state.tasks, &practice::TaskState::isFinished)) << player.level;
        // A player who begins further on must stand exactly where he can go on: the next point
        // asks for his own level, and the one before it is won with all three stars.
        const practice::Template& next
            = *practice::Catalog::shipped().find("checkPointFactory", player.part<practice::CampaignState>().currentPoint);
        EXPECT_EQ(next.number("levelLimit"), player.level);
        EXPECT_EQ(player.part<practice::CampaignState>().starsOf(next.number("prevPoint")), 3);
        EXPECT_GT(player.skills[1001], 0);
        EXPECT_EQ(player.reputationLevel, player.highestLevel(8));
    }
    constexpr int sixthOfRift = 47106;
    PlayerState admiral = PlayerState::veteran(now);
    // Exactly one: the task must neither be missing nor be listed twice.
    EXPECT_EQ(std::ranges::count(admiral.part<practice::TasksState>().tasks, sixthOfRift, &practice::TaskState::sid), 1);
}

// What a player has done before the server counted his deeds shows in all achievements, and the next deed adds to it.
TEST(TasksTest, WhatWasDoneBeforeDeedsWereCountedCountsEverywhere)
{
    constexpr int upgrades = 3, research = 4, gold = 9, victories = 21, ships = 22, sinkings = 23, differentBattles = 24, titans = 27;
    constexpr int deckhand = 1, shipwright = 3;
    int now = client::currentTimeSeconds();
    for (auto begin : { PlayerState::captain, PlayerState::veteran }) {
        PlayerState player = begin(now);
        practice::TasksState& state = player.part<practice::TasksState>();
        player.advance(now);
        EXPECT_GT(achievementValue(player, differentBattles), 0);
        // A battle can be won more than once, so victories can exceed the number of different
        // battles but not fall below it.
        EXPECT_GE(achievementValue(player, victories), achievementValue(player, differentBattles));
        // A building that starts at level 1 has had one upgrade fewer than its level: level 10
        // takes 9.
        EXPECT_GE(achievementValue(player, upgrades), player.commandLevel() - 1);
        // What he holds he must have earned, so the total can't be less than his money.
        EXPECT_GE(achievementValue(player, gold), player.resources[PlayerState::Money]);
        EXPECT_GT(achievementValue(player, sinkings), achievementValue(player, victories));
        EXPECT_TRUE(
            player.part<practice::TitlesState>().won.contains(deckhand) && player.part<practice::TitlesState>().won.contains(shipwright));
        const std::int64_t before = achievementValue(player, victories);
        note(player, practice::Deed::Victory);
        EXPECT_EQ(achievementValue(player, victories), before + 1);
        // A copy, since the count below works on state.deeds itself.
        const auto deeds = state.deeds;
        // std::exchange() empties the list and hands over its old content, so each ship moves back
        // to the sound ones once. The player owns as many ships as before, and counting again must
        // not take the repaired ones for new.
        for (auto* damaged : { &player.damagedShips, &player.torpedoedShips })
            for (auto [sid, count] : std::exchange(*damaged, {}))
                player.ships[sid] += count; // repairs the ships
        countEarlierDeeds(player); // the server calls this each time it starts
        EXPECT_EQ(state.deeds, deeds);
    }
    PlayerState admiral = PlayerState::veteran(now);
    EXPECT_GT(achievementValue(admiral, research), 0);
    // Titans are ships too, so they can't outnumber them.
    EXPECT_GE(achievementValue(admiral, ships), achievementValue(admiral, titans));
}
