/*
 * Lets time pass for a PlayerState without a server connection and checks what it brings. The
 * tests set stocks, levels and deadlines on the player by hand, move its clock and compare the
 * outcome with a fixed rule, the catalog or a second player who took other steps. Time is mostly
 * an argument, so a week passes in a loop; only a friend's help is measured on the real clock.
 * News stay with the player until takeNews collects them, so tests that watch for news collect the
 * old ones first.
 */
#include "client/ClientHelpers.h"
#include "common/ClientPort.h"
#include "server/PlayerState.h"
#include "server/mail/MailboxState.h"
#include "server/shop/ShopState.h"
#include "server/tasks/Deeds.h"
#include "server/tasks/TasksState.h"

#include <gtest/gtest.h>

#include <algorithm>
#include <tuple>

using namespace practice;

TEST(ClockTest, ALongAbsenceBringsWhatItsSecondsWouldHaveBrought)
{
    // The start lies 47 seconds past a full minute, so the deadlines below fall inside minutes,
    // except start + 7213: 47 + 7213 = 7260 = 121 * 60.
    constexpr int start = 1'000'000'007;
    constexpr int end = start + 9 * 3600 + 11;
    static constexpr int automaticBuilding = 501;
    auto begin = [](bool buildsByItself) {
        PlayerState player = PlayerState::settled(start);
        player.advance(start);
        player.resources = { 100, 100, 100, 100, 100 };
        player.buildings[17].endsAt = start + 3601;
        player.buildings[10].orders = { { 10001, 3, 60, start + 60 }, { 10002, 1, 59, 0 } };
        player.services[1] = start + 4000;
        player.services[2] = start + 7213; // this service ends at a full minute
        player.buildsByItself = buildsByItself;
        // Runs out after two of the nine hours, so the absence covers time with this service and
        // time without it.
        player.services[automaticBuilding] = start + 2 * 3600;
        return player;
    };
    for (bool buildsByItself : { false, true }) {
        PlayerState away = begin(buildsByItself);
        PlayerState there = begin(buildsByItself);
        away.advance(end);
        // Steps of 7 seconds reach start + 32410, one second short of the end; the advance after
        // the loop adds that second.
        for (int now = start; now <= end; now += 7)
            there.advance(now);
        there.advance(end);
        EXPECT_EQ(away.resources, there.resources);
        EXPECT_EQ(away.part<TasksState>().earned, there.part<TasksState>().earned);
        EXPECT_EQ(away.ships, there.ships);
        EXPECT_EQ(away.level, there.level);
        for (const auto& [site, building] : there.buildings)
            EXPECT_EQ(away.buildings[site].level, building.level) << site;
        // Without this, a clock that does nothing would pass the comparisons above.
        EXPECT_GT(away.resources[PlayerState::Metal], 100);
    }
}

TEST(ClockTest, ResearchBringsTheExperienceOfItsLevel)
{
    constexpr int start = 1'000'000'007, centre = 2, technology = 1100;
    for (int reached : { 0, 4 }) {
        PlayerState player = PlayerState::settled(start);
        player.advance(start);
        player.exp = 0;
        player.buildings[centre].researched[technology] = reached;
        player.buildings[centre].orders = { { technology, 1, 60, start + 60 } };
        player.advance(start + 60);
        EXPECT_EQ(player.buildings[centre].researched[technology], reached + 1);
        EXPECT_GT(player.exp, 0);
        // The index is the level before the research: going from 4 to 5 pays entry 4.
        EXPECT_EQ(player.exp, Catalog::shipped().find("technologyFactory", technology)->at("expRewardArray", reached));
    }
}

TEST(ClockTest, TheHarbourMasterLeavesNoCrewIdle)
{
    constexpr int start = 1'000'000'007, automaticBuilding = 501;
    PlayerState player = PlayerState::captain(start);
    player.buildQueues = 3;
    // With plenty in stock, only the three queues can limit the number of jobs.
    for (std::int64_t& stock : player.resources)
        stock = 1'000'000'000;
    player.services[automaticBuilding] = start + 7 * 24 * 3600;
    player.buildsByItself = true;
    player.buildByItself();
    EXPECT_EQ(player.runningJobs(), 3);
    // Looks for the first job to end; an endsAt of 0 means that there is none at the site.
    // Advancing to just that second must end the job and begin another.
    int next = start + 7 * 24 * 3600;
    for (const auto& [site, building] : player.buildings)
        if (building.endsAt)
            next = std::min(next, building.endsAt);
    player.advance(next);
    EXPECT_EQ(player.runningJobs(), 3) << "as soon as a job ends";
}

TEST(ClockTest, AFriendTakesAPartOfALongJobOff)
{
    constexpr int start = 1'000'000'007, site = 1;
    // 50 hours lose a fiftieth, which is one hour. A fiftieth of 1000 seconds would be 20, yet 60
    // go. A job of 30 seconds keeps one.
    for (auto [seconds, less] : { std::pair(50 * 3600, 3600), { 1000, 60 }, { 30, 29 } }) {
        PlayerState player = PlayerState::settled(start);
        // beHelped takes no time as an argument, so the job must end relative to the real clock,
        // which may tick meanwhile: hence the tolerance of 1.
        const int end = client::currentTimeSeconds() + seconds;
        player.buildings[site].endsAt = end;
        player.buildings[site].seconds = seconds;
        player.beHelped(site, false, "Barnaby");
        EXPECT_NEAR(end - player.buildings[site].endsAt, less, 1);
    }
}

TEST(ClockTest, AMonthCardBringsItsGiftForEachDayOfAnAbsence)
{
    constexpr int start = 1'000'000'007, aDay = 24 * 3600, days = 3;
    auto giftsAfter = [](int step) {
        PlayerState player = PlayerState::settled(start);
        player.advance(start);
        player.monthCardEndsAt = start + days * aDay;
        // Runs for twice the card's days, so gifts after its end would be counted too. The larger
        // step makes just two calls: at the start and six days later.
        for (int now = start; now <= start + 2 * days * aDay; now += step)
            player.advance(now);
        return std::ranges::count(mailsOf(player), "Your month card", &MailState::title);
    };
    EXPECT_EQ(giftsAfter(3600), days);
    EXPECT_EQ(giftsAfter(2 * days * aDay), days);
}

TEST(ClockTest, OffersChangeOnlyWithANewDayWhichTellsThem)
{
    constexpr int start = 1'000'000'007;
    PlayerState player = PlayerState::settled(start);
    player.advance(start);
    player.takeNews(start);
    const ShopState& shop = player.part<ShopState>();
    // The tuple holds copies, so `before` keeps the old offers when advance changes the shop.
    auto offers = [&shop] { return std::tuple(shop.offersEndAt, shop.salesItems(), shop.discounts()); };
    std::set<int> sales;
    for (int now = start; now < start + 7 * 24 * 3600; now += 1800) {
        const auto before = offers();
        player.advance(now);
        if (offers() != before) {
            EXPECT_TRUE(player.news.day) << now;
        }
        for (const auto& [sid, count] : shop.discounts())
            EXPECT_FALSE(shop.salesItems().contains(sid)) << sid;
        sales.insert(*shop.salesItems().begin());
        // Collects the news of this half hour, so that news.day can only come from the next
        // advance.
        player.takeNews(now);
    }
    EXPECT_GT(sales.size(), 1);
}

TEST(ClockTest, WhatANewcomerDoesAfterHisFirstWeekIsNoneOfItsTasks)
{
    constexpr int start = 1'000'000'007, aDay = 24 * 3600;
    PlayerState player = PlayerState::newcomer(start);
    auto hearsOfTasksAt = [&player](int now) {
        player.advance(now);
        // Drops what the advance itself reported; what is counted below comes from the victory
        // alone.
        player.takeNews(now);
        note(player, Deed::Victory);
        return std::ranges::count(player.takeNews(now), ClientPort::recruit, &Push::clientPort) > 0;
    };
    EXPECT_TRUE(hearsOfTasksAt(start));
    EXPECT_TRUE(hearsOfTasksAt(start + 6 * aDay));
    EXPECT_FALSE(hearsOfTasksAt(start + 7 * aDay));
}
