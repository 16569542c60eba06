/*
 * Follows the giant ship event through its rounds of 2160 seconds. The first test advances a bare
 * PlayerState and looks at how challenges and the ship's number carry over; the second sends
 * requests to begin and end a challenge and watches the gems. Both depend on the clock being moved
 * past the start of a round.
 */
#include "server/activities/GiantShip.h"
#include "common/ServerPort.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/activities/Calendar.h"
#include "stage/Block.h"
#include "stage/ServedPlayer.h"

#include <gtest/gtest.h>

using namespace practice;

TEST(GiantShipTest, EachRoundBringsChallengesAndOnlyWhoIsDoneBeginsAnew)
{
    constexpr int now = 1'000'000'000, round = 2160;
    PlayerState player = PlayerState::settled(now);
    // Ties the rounds to now, so that the next ones begin exactly at now + 2160 and now + 4320.
    player.realm->part<CalendarState>().begunAt = now;
    player.advance(now + 1);
    auto& event = player.part<GiantShipState>();
    EXPECT_EQ(event.challenges, GiantShipState::mostChallenges);
    event.ship = 40;
    event.challenges = 0;
    player.advance(now + round);
    EXPECT_EQ(event.ship, 40);
    EXPECT_EQ(event.challenges, GiantShipState::mostChallenges);
    // Ship 101 means that he is done. One second into a round this stays as it is; the next round
    // takes him back to ship 1, whereas ship 40 was kept.
    event.ship = 101;
    player.advance(now + round + 1);
    EXPECT_EQ(event.ship, 101) << "he may look at what he has done";
    player.advance(now + 2 * round);
    EXPECT_EQ(event.ship, 1);
}

TEST(GiantShipTest, HelpThatIsPaidForWaitsUntilAChallengeHasUsedItUp)
{
    constexpr int begin = 40, end = 41, round = 2160;
    ServedPlayer anna("anna", PlayerState::settled);
    std::int64_t& gems = anna.state().resources[PlayerState::Gems];
    gems = 1000;
    // Returns what beginning a challenge has cost, as the drop in gems. 0 means that help was
    // either not wanted or already paid for.
    auto beginWith = [&](int help) {
        const std::int64_t before = gems;
        anna.ask(ServerPort::activity, Block().b(begin, help, 0, 0, 0).buffer);
        EXPECT_EQ(anna.refusal, "");
        return before - gems;
    };
    const std::int64_t price = beginWith(1);
    EXPECT_GT(price, 0);
    EXPECT_EQ(beginWith(0), 0); // without help; the help paid for before is kept, since that challenge never ended
    EXPECT_EQ(beginWith(1), 0);
    // A whole round further on, the clock has passed the start of a new round wherever it stood
    // before.
    anna.state().advance(anna.state().clock + round);
    EXPECT_EQ(beginWith(1), 0) << "the next round has begun";
    // Ending the challenge uses the help up, which is why the next beginning costs the full price
    // again.
    anna.ask(ServerPort::activity, Block().b(end).l(0).b(1, 0, 0, 0).i(0, 0, 0, 0).buffer);
    EXPECT_EQ(beginWith(1), price);
}
