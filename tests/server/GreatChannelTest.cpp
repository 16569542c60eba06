/*
 * Checks the great channel: which points belong to a degree, what a change of period does to a
 * player's progress, and how strong a player must be for its forts. Most tests set a ChannelState
 * by hand, let periods pass with beginNextPeriod, and then look at the state or the mailbox. The
 * last test needs no period and fights a Battle directly.
 */
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/channel/ChannelPeriods.h"
#include "server/mail/MailboxState.h"

#include <gtest/gtest.h>

using namespace practice;

namespace {

PlayerState playerOfFirstPeriod()
{
    constexpr int now = 1'000'000'000;
    PlayerState player = PlayerState::settled(now);
    // The channel has to begin before the player advances, so that he finds a period under way.
    beginChannel(*player.realm, now);
    player.advance(now + 1);
    return player;
}

void beginNextPeriod(PlayerState& player)
{
    const ChannelPeriodState& period = player.realm->part<ChannelPeriodState>();
    // Copied because period refers to the realm's own state, which the first advance may change.
    // The realm goes through the end of the period and then the beginning of the next before the
    // player catches up.
    const int next = period.nextAt;
    player.realm->advance(period.endsAt);
    player.realm->advance(next);
    player.advance(next);
}

} // namespace

TEST(GreatChannelTest, EachPointBelongsToOneDegree)
{
    std::set<int> all;
    for (int degree : { 1, 2, 3 }) {
        std::vector<int> points = pointsOfDegree(degree);
        EXPECT_EQ(points.size(), 3u);
        all.insert(points.begin(), points.end());
    }
    // Three degrees with three points each give nine in the set; a point shared by two degrees
    // would make it smaller.
    EXPECT_EQ(all.size(), 9u);
    EXPECT_TRUE(pointsOfDegree(4).empty());
}

TEST(GreatChannelTest, APeriodTakesItsDegreeAlongAndLeavesARankOnce)
{
    PlayerState player = playerOfFirstPeriod();
    player.part<ChannelState>().degree = 1;
    player.part<ChannelState>().points = { { .sid = 7001, .state = ChannelPointState::ChestReady, .stars = 3 } };
    // The first change ends a period with a degree and stars, the later ones end periods in which
    // he chose no degree. After those, no rank may be left over from the first.
    for (int i = 0; i < 3; ++i) {
        beginNextPeriod(player);
        EXPECT_EQ(player.part<ChannelState>().degree, 0);
        EXPECT_TRUE(player.part<ChannelState>().points.empty());
    }
    EXPECT_EQ(player.part<ChannelState>().lastRank, 0);
}

TEST(GreatChannelTest, ChestsThatNobodyHasOpenedComeByMail)
{
    PlayerState player = playerOfFirstPeriod();
    const std::size_t mails = mailsOf(player).size();
    // Two chests are ready, and one of these points also has a task whose reward is unclaimed. The
    // emptied third point must add nothing to the mail.
    player.part<ChannelState>().points
        = { { .sid = 7001, .state = ChannelPointState::ChestReady, .tasks = { { 851, ChannelPointState::Claimable } } },
              { .sid = 7002, .state = ChannelPointState::ChestReady }, { .sid = 7003, .state = ChannelPointState::Emptied } };
    for (int i = 0; i < 2; ++i)
        beginNextPeriod(player);
    // Two periods have passed but there is one mail more, so the chests are neither forgotten nor
    // sent again.
    ASSERT_EQ(mailsOf(player).size(), mails + 1);
    std::map<int, std::int64_t> amounts;
    // Items are keyed by their sid, and rewards without one by their type. Of two rewards with the
    // same key, the last would be the one compared.
    for (const RewardState& reward : mailsOf(player).back().rewards)
        amounts[reward.sid ? reward.sid : reward.type] = reward.amount;
    EXPECT_EQ(amounts, (std::map<int, std::int64_t> { { 5, 75000 }, { 7, 5 }, { 2009, 3 }, { 2022, 1 } }));
}

TEST(GreatChannelTest, AnAwardThatNobodyHasClaimedComesByMailToo)
{
    PlayerState player = playerOfFirstPeriod();
    const std::size_t mails = mailsOf(player).size();
    player.part<ChannelState>().lastPeriod = player.part<ChannelState>().period;
    player.part<ChannelState>().lastDegree = player.part<ChannelState>().lastRank = 1;
    player.part<ChannelState>().isAwardWaiting = true;
    // The numbers are how many mails have come after each change: none after the first, one after
    // the second, and still one after the third.
    for (std::size_t sent : { 0, 1, 1 }) { // an unclaimed reward comes by mail, once, after the next period
        beginNextPeriod(player);
        EXPECT_EQ(mailsOf(player).size(), mails + sent);
    }
    EXPECT_FALSE(player.part<ChannelState>().isAwardWaiting);
}

namespace {

// Whether a player of this level, with his best ships, beats the enemy at this point of the great channel
bool takes(int point, int level, std::size_t groups)
{
    constexpr int shipClasses = 4, slots = 6;
    PlayerState player = PlayerState::ofLevel(level, 1'000'000'000);
    int size = Catalog::shipped().rules("roleFactory").at("troops", level - 1);
    // The last digit of the player's first ship is used for all classes. If it is 3, the six slots
    // get 10003, 10013, 10023, 10033 and then 10003 and 10013 again, each with as many ships as
    // his level allows.
    int newest = player.ships.begin()->first % 10;
    BattleSide::Fleet fleet;
    for (int slot = 0; slot < slots; ++slot)
        fleet.push_back({ slot, 10000 + 10 * (slot % shipClasses) + newest, size });
    BattleSide own = BattleSide::of(player, {});
    // Replaces the fleets of his own side with copies of this one, so groups is the number of
    // fleets that attack.
    own.fleets.assign(groups, fleet);
    return Battle(own, enemyAt(point), 7).attackerWins();
}

} // namespace

TEST(GreatChannelTest, WhoMayJustEnterTakesTheFirstFortWithThreeFleetsAndHasToGrowForTheLast)
{
    // Each degree is tried at one level: three fleets must take its first point, one fleet must
    // fail at its last, and three fleets must manage the last ten levels later.
    for (auto [degree, level] : { std::pair(1, 30), { 2, 50 }, { 3, 70 } }) {
        std::vector<int> points = pointsOfDegree(degree);
        EXPECT_TRUE(takes(points.front(), level, 3)) << degree;
        EXPECT_FALSE(takes(points.back(), level, 1)) << degree;
        EXPECT_TRUE(takes(points.back(), level + 10, 3)) << degree;
    }
}
