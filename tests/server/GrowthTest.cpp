/*
 * Checks that rewards, research and news keep pace with a player's level. Rewards are parsed from
 * short strings by rewardsIn and scaled by grown or grownSpoils, which follow different curves.
 * Other tests compare such amounts with building costs and income, add up research times from the
 * catalog, or raise a player's level and look at the news and pushes that follow.
 */
#include "server/player/Growth.h"
#include "client/ClientHelpers.h"
#include "server/Catalog.h"
#include "server/PlayerState.h"

#include <gtest/gtest.h>

#include <limits>

using namespace practice;

namespace {

std::int64_t goldAt(int level) { return grown(rewardsIn("5,5000"), level).front().amount; }

} // namespace

TEST(GrowthTest, ResourcesKeepUpWithThePortAndAllElseStays)
{
    EXPECT_EQ(goldAt(1), 5000);
    EXPECT_EQ(goldAt(25), 5000);
    EXPECT_EQ(goldAt(70), 7 * goldAt(25));
    // Gems and items keep their amounts at level 70. The last entry is the exception: its single
    // crate becomes 7, the same factor that gold has at this level.
    const std::vector<RewardState> others = grown(rewardsIn("7,50:10,30:8,2021,2:8,1101,1"), 70);
    EXPECT_EQ(others[0].amount, 50);
    EXPECT_EQ(others[1].amount, 30);
    EXPECT_EQ(others[2].amount, 2);
    EXPECT_EQ(others[3].amount, 7) << "a crate holds resources";
}

TEST(GrowthTest, SpoilsGrowAsBuildingsDo)
{
    // Spoils rise more steeply than other rewards: 5000 become 110000 at level 70, where grown
    // gives 35000. Up to level 25 both leave the amount alone.
    for (auto [level, times] : { std::pair(10, 1), { 25, 1 }, { 30, 2 }, { 50, 8 }, { 70, 22 } })
        EXPECT_EQ(grownSpoils(rewardsIn("5,5000"), level).front().amount, 5000 * times) << level;
}

TEST(GrowthTest, AWonFightPaysForAPartOfTheNextBuildingThatOneCanTell)
{
    constexpr int fewestFights = 4;
    const int now = client::currentTimeSeconds();
    for (const PlayerState& player : { PlayerState::settled(now), PlayerState::captain(now), PlayerState::veteran(now) }) {
        int cheapest = std::numeric_limits<int>::max();
        // The cost array starts at 0, so the entry at a building's present level is the price of
        // its next one. The cheapest of these must be within reach of four fights.
        for (const auto& [site, building] : player.buildings)
            cheapest = std::min(cheapest, building.data().at("moneyConsumeArray", building.level));
        EXPECT_GE(grownSpoils(rewardsIn("5,5000"), player.level).front().amount * fewestFights, cheapest) << player.level;
    }
}

TEST(GrowthTest, NobodyEarnsLessWithAFightThanInThreeMinutesAtHome)
{
    const int now = client::currentTimeSeconds();
    for (PlayerState player : { PlayerState::settled(now), PlayerState::captain(now), PlayerState::veteran(now) }) {
        // Starting from nothing, the money after 180 seconds is just what the port has earned in
        // that time.
        player.resources[PlayerState::Money] = 0;
        player.advance(now + 180);
        EXPECT_GT(goldAt(player.level), player.resources[PlayerState::Money]) << player.level;
    }
}

// Adds up the time of all research, each project in a research centre that is just high enough.
TEST(GrowthTest, AllResearchTakesMonthsAndNotYears)
{
    double days = 0;
    for (const auto& [sid, technology] : Catalog::shipped().all("technologyFactory"))
        for (int level = 0; level < technology.number("maxLevel"); ++level)
            days += technology.at("timeConsumeArray", level) / (1 + 0.05 * level) / 86400;
    EXPECT_LT(days, 365);
    EXPECT_GT(days, 90);
}

TEST(GrowthTest, ALevelThatOpensSomethingIsAnnounced)
{
    const int now = client::currentTimeSeconds();
    PlayerState player = PlayerState::newcomer(now);
    // Lifts the same player on from where the last call left him. The news is emptied first, so
    // openings tells of this climb alone: going from 5 to 9 gives 0, and the step to 10 gives 10.
    auto rise = [&](int level) {
        player.news = {};
        while (player.level < level)
            player.addExp(50);
        return player.news.openings;
    };
    EXPECT_EQ(rise(4), 0);
    EXPECT_EQ(rise(5), 5);
    EXPECT_EQ(rise(9), 0);
    EXPECT_EQ(rise(10), 10);
    EXPECT_EQ(rise(19), 0);
    EXPECT_EQ(rise(20), 20);
}

// The push about the new level has to come first: once the game has the whole player anew, it can't see that his level
// has risen.
TEST(GrowthTest, ALevelThatChangesOffersIsFollowedByAllThatAPlayerHas)
{
    constexpr int wholePlayer = 6, newLevel = 14;
    const int now = client::currentTimeSeconds();
    for (auto [level, changes] : { std::pair(17, false), { 18, true }, { 19, false }, { 26, false }, { 27, true }, { 28, false } }) {
        PlayerState player = PlayerState::captain(now);
        player.level = level - 1;
        // Puts him one point short of the level, so that a single point makes him rise. The array
        // starts with the step from level 1 to 2: for level 18 he is at 17 and the entry is number
        // 16.
        player.exp = Catalog::shipped().rules("roleFactory").at("level_exps", level - 2) - 1;
        // Takes away whatever is already waiting, so that the pushes read below come from the
        // rise.
        player.takeNews(now);
        player.addExp(1);
        std::vector<int> types;
        for (const Push& push : player.takeNews(now))
            types.push_back(push.payload.unread().front());
        auto told = std::ranges::find(types, newLevel);
        // The search starts at the push about the new level, so a whole player sent before it
        // doesn't count.
        EXPECT_EQ(std::find(told, types.end(), wholePlayer) != types.end(), changes) << level;
    }
}
