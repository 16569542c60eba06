/*
 * Checks the stakes that players put on the captains of a tournament: their limit, the popularity
 * they give, what they pay, and when they are returned. The fixture sets up the finals by hand,
 * and the tests then place bets by command or write them straight into the state.
 */
#include "client/ClientHelpers.h"
#include "common/ServerPort.h"
#include "server/RealmState.h"
#include "server/activities/GemDays.h"
#include "server/mail/MailboxState.h"
#include "server/tasks/Deeds.h"
#include "server/tournament/Tournament.h"
#include "stage/Block.h"
#include "stage/ServerGuest.h"

#include <gtest/gtest.h>

using namespace practice;

namespace {

// Anna, just before the finals of a tournament begin
struct StakesTest : testing::Test {
    StakesTest()
    {
        // The realm is brought up to the player's time before the finals are set up, so that this
        // advance can't replace them.
        realm.advance(player.clock);
        realm.part<CupState>().finalists = { { .id = 1 }, { .id = 2 } };
        realm.part<CupState>().stages.resize(1);
        // The player's bets carry the number of the tournament they belong to, so it has to match
        // the realm's.
        player.part<TournamentState>() = { .number = realm.part<CupState>().number };
    }

    World world;
    ServerGuest anna { world, "anna", PlayerState::veteran };
    PlayerState& player = anna.player();
    RealmState& realm = *player.realm;
};

} // namespace

TEST_F(StakesTest, ComeToNoMoreThan2000GemsAndAreNeverSpent)
{
    constexpr int bet = 4;
    constexpr const char* full = "tournament_stakes_full";
    // The limit holds for both captains together. 1000 and 500 make 1500, another 1000 would
    // exceed 2000 and is refused, 500 more reaches it exactly, and after that even 100 is too
    // much.
    const struct {
        int captain;
        int gems;
        const char* refusal;
    } bets[] { { 1, 1000, "" }, { 2, 500, "" }, { 2, 1000, full }, { 1, 500, "" }, { 2, 100, full } };
    player.addVipPoints(100'000);
    player.resources[PlayerState::Gems] = 10'000;
    const std::int64_t spent = player.part<GemDaysState>().spent;
    const int deeds = timesOf(player, Deed::Spending);
    for (const auto& [captain, gems, refusal] : bets)
        EXPECT_EQ(anna.ask(ServerPort::tournament, Block().b(bet).i(captain, gems).buffer.unread()), refusal);
    EXPECT_EQ(player.part<TournamentState>().bets, (std::map<int, int> { { 1, 1500 }, { 2, 500 } }));
    EXPECT_EQ(player.resources[PlayerState::Gems], 8000);
    // The gems are gone from the stock, 10,000 less 2000, but a stake must not count towards the
    // rewards for spending.
    EXPECT_EQ(player.part<GemDaysState>().spent, spent);
    EXPECT_EQ(timesOf(player, Deed::Spending), deeds);
}

TEST_F(StakesTest, MakeACaptainMorePopularForAllPlayers)
{
    constexpr int getCaptain = 6;
    ServerGuest bob(world, "bob", PlayerState::veteran);
    realm.part<CupState>().finalists.front().name = "Rita";
    player.part<TournamentState>().bets = { { 1, 300 } };
    bob.player().part<TournamentState>() = { .number = realm.part<CupState>().number, .bets = { { 1, 500 } } };
    for (ServerGuest* guest : { &anna, &bob }) {
        ASSERT_EQ(guest->ask(ServerPort::tournament, Block().b(getCaptain).i(1).buffer.unread()), "");
        // The reply is read in the order in which it was written, so the short before the name has
        // to be taken off first.
        guest->reply.readShort();
        EXPECT_EQ(guest->reply.readUtf(), "Rita");
        // Anna's 300 and Bob's 500, and both are told the same sum.
        EXPECT_EQ(guest->reply.readInt(), 800);
    }
}

TEST_F(StakesTest, PayForTheLastTwo)
{
    player.part<TournamentState>().bets = { { 1, 100 } };
    // The first captain's wins decide what a stake of 100 brings: nothing after 4, the stake
    // itself after 5, and double after 6.
    for (const auto& [won, gems] : { std::pair(4, 0), { 5, 100 }, { 6, 200 } }) {
        realm.part<CupState>().finalists.front().won = won;
        std::int64_t paid = 0;
        for (const RewardState& reward : tournamentRewards(player, 0))
            paid += reward.amount;
        EXPECT_EQ(paid, gems) << won;
    }
}

// A stake on a captain who is out stays lost. Otherwise a player could end the server then, and get the stake back.
TEST_F(StakesTest, ComeBackOnlyForCaptainsWhoWereStillInWhenItIsBrokenOff)
{
    player.part<TournamentState>().bets = { { 1, 300 }, { 2, 1000 } };
    // One win keeps the first captain in, while the second has none and is out. So 300 come back,
    // and the 1000 don't.
    realm.part<CupState>().finalists.front().won = 1;
    // Moves the start an hour into the past, so that the next advance finds the tournament overdue
    // and breaks it off.
    realm.part<CupState>().startsAt -= 3600;
    realm.advance(player.clock + 1);
    const MailState& mail = mailsOf(player).back();
    ASSERT_EQ(mail.title, "From the tournament");
    ASSERT_EQ(mail.rewards.size(), 1u);
    EXPECT_EQ(mail.rewards.front().amount, 300);
}
