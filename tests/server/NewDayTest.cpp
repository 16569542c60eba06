/*
 * Checks what changes for a player when a new day begins, and when that is. Most tests take a
 * captain from captain(), prepare his state, call advance() with a time a day or more later and
 * look at what has been added or dropped. Times are fixed numbers, so the results don't depend on
 * the day on which the tests run. The first test instead asks for the seconds to midnight in zones
 * whose clocks change.
 */
#include "server/LocalTime.h"
#include "server/activities/GemDays.h"
#include "server/login/Accounts.h"
#include "server/lottery/LotteryState.h"
#include "server/mail/MailboxState.h"
#include "stage/TimeZone.h"

#include <gtest/gtest.h>

#include <algorithm>

using namespace practice;

namespace {

constexpr int start = 1'000'000'000, day = 24 * 3600;

PlayerState captain()
{
    PlayerState player = PlayerState::captain(start);
    // Gets the first second of play over, so that a test's own call to advance() isn't the
    // player's first.
    player.advance(start + 1);
    return player;
}

} // namespace

TEST(NewDayTest, BeginsAtMidnightWhereverSummerTimeBeginsOrEnds)
{
    constexpr const char* london = "GMT0BST,M3.5.0/1,M10.5.0";
    constexpr const char* beirut = "EET-2EEST,M3.5.0/0,M10.5.0/0"; // in Beirut summer time begins at midnight, when clocks go to 1:00
    // Noon before summer time ends in 2027, and noon before it begins.
    constexpr int beforeItEnds = 1'824'894'000, beforeItBegins = 1'806'141'600;
    constexpr int halfADay = day / 2, hour = 3600;
    // Each zone is asked twice: at noon, with 12 hours left, and at the midnight that follows.
    // London's Sunday then lasts 25 hours, 90000 seconds. Beirut's lasts 23, 82800 seconds, as its
    // first hour is skipped.
    constexpr struct {
        const char* zone;
        int now;
        int left;
    } cases[] = { { london, beforeItEnds, halfADay }, { london, beforeItEnds + halfADay, day + hour }, { beirut, beforeItBegins, halfADay },
        { beirut, beforeItBegins + halfADay, day - hour } };
    for (const auto& [zone, now, left] : cases) {
        // Needs a name: a temporary object would be gone before the next line asks for the time.
        const TimeZone there(zone);
        EXPECT_EQ(secondsToMidnight(now), left) << zone << " " << now;
    }
}

TEST(NewDayTest, BringsNewPlanes)
{
    PlayerState player = captain();
    player.planes = 0;
    player.advance(start + 2);
    EXPECT_EQ(player.planes, 0);
    player.advance(start + day);
    EXPECT_EQ(player.planes, 3);
}

TEST(NewDayTest, GivesBackAShareOfGemsOnlyWhereItIsSomething)
{
    // Tries both sides of the limit: 9 gems are too few for a share, 10 are enough.
    for (int spent : { 9, 10 }) {
        PlayerState player = captain();
        // Shares that the captain already has would hide whether this payment brings one.
        player.part<GemDaysState>().shares.clear();
        player.payGems(spent);
        player.advance(start + day);
        EXPECT_EQ(player.part<GemDaysState>().shares.empty(), spent < 10) << spent;
    }
}

TEST(NewDayTest, DropsOldLettersAndGivesWhatIsStillInThem)
{
    constexpr int month = 30 * day, gems = 50;
    for (Past past : { Past::Captain, Past::Stranger }) { // strangers, whom the server plays, read no mails and need no rewards
        PlayerState player = captain();
        player.past = past;
        mailsOf(player).clear();
        // One old letter has been emptied and the other hasn't, so exactly one reward of 50 gems
        // is due.
        for (bool isTaken : { true, false })
            mailsOf(player).push_back(
                { .title = "old", .sentAt = start - month, .rewards = { { RewardType::Gems, gems } }, .isTaken = isTaken });
        mailsOf(player).push_back({ .title = "new", .sentAt = start });
        const std::int64_t before = player.resources[PlayerState::Gems];
        // The second day must not pay again: the captain has 50 gems more after both days, not
        // 100.
        for (int days : { 1, 2 }) {
            player.advance(start + days * day);
            EXPECT_EQ(player.resources[PlayerState::Gems], past == Past::Stranger ? before : before + gems);
            EXPECT_EQ(std::ranges::count(mailsOf(player), "old", &MailState::title), 0);
            // The captain keeps his recent letter, while a stranger loses even that.
            EXPECT_EQ(std::ranges::count(mailsOf(player), "new", &MailState::title), past != Past::Stranger);
        }
    }
}

// The activity "Spending pays" counts anew in each round, which lasts half an hour.
TEST(NewDayTest, TellsOfAVeteransDayAllThatHeHasSpentOnIt)
{
    World world;
    PlayerState& admiral = addRole(world, world.accounts["admiral"], 0, "Admiral", PlayerState::veteran(start));
    admiral.advance(start + 1);
    // Both parts count the same spending from different starts. If 500 gems were spent in all, 300
    // of them before this round and 200 before this day, the round has 200 and the day 300. A day
    // with less than its round would contradict itself.
    const std::int64_t whileItPays = admiral.part<GemDaysState>().spent - admiral.part<LotteryState>().spending.spentBefore;
    // With nothing spent in the round, the next comparison would prove nothing.
    EXPECT_GT(whileItPays, 0);
    EXPECT_GE(admiral.part<GemDaysState>().spent - admiral.part<GemDaysState>().spentBefore, whileItPays);
}
