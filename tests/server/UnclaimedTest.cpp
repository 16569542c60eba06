/*
 * Tests that a reward which a player has earned but not claimed reaches him by mail when its
 * activity ends, and that it comes only once. The tests bring a player or his realm to a chosen
 * moment with advance(), let him earn something and then pass the end. They step on beyond it to
 * show that a second advance() sends nothing more. The ends follow from the realm's calendar, so
 * several tests set begunAt or ask roundOf() for the end. Mails are told apart by their titles.
 */
#include "client/ClientHelpers.h"
#include "common/PromotionKind.h"
#include "common/ServerPort.h"
#include "server/PlayerState.h"
#include "server/PracticeServer.h"
#include "server/RealmState.h"
#include "server/activities/Calendar.h"
#include "server/activities/FirstWeeks.h"
#include "server/activities/GemDays.h"
#include "server/activities/GiantShip.h"
#include "server/activities/SeaDays.h"
#include "server/activities/StepByStep.h"
#include "server/activities/TreasureIsland.h"
#include "server/activities/Week.h"
#include "server/alliance/AllianceActs.h"
#include "server/arena/ArenaState.h"
#include "server/campaign/CampaignState.h"
#include "server/lottery/LotteryState.h"
#include "server/mail/MailboxState.h"
#include "server/tasks/Deeds.h"
#include "server/tournament/TournamentState.h"
#include "stage/ServerGuest.h"

#include <gtest/gtest.h>

#include <algorithm>

using namespace practice;

namespace {
auto countMails(const PlayerState& player, const char* title) { return std::ranges::count(mailsOf(player), title, &MailState::title); }
} // namespace

TEST(UnclaimedTest, ComesByMailOnce)
{
    constexpr int now = 1'000'000'000, round = 2160, day = 24 * 3600;
    // Each case names its mail, the seconds from the calendar's beginning until the reward is
    // sent, and what the player does to earn it. The lambdas capture nothing, so they fit into a
    // plain function pointer.
    const struct {
        const char* mail;
        int length;
        void (*win)(PlayerState& player);
    } cases[] {
        { "From the points race", round, [](PlayerState& player) { note(player, Deed::ArenaFight, 2); } },
        { "Your chests for spent gems", round, [](PlayerState& player) { player.part<GemDaysState>().spent += 100; } },
        { "For the giant ships you sank", round, [](PlayerState& player) { player.part<GiantShipState>().ship = 101; } },
        { "From the sailing era", round, [](PlayerState& player) { note(player, Deed::Ship, 5); } },
        { "From your last step", round, [](PlayerState& player) { player.part<StepByStepState>().visits = 1; } },
        { "For your days at sea", 10 * day, [](PlayerState& player) { player.part<SeaDaysState>().aboard.insert(1); } },
        { "For the gems you bought", 10 * day, [](PlayerState& player) { player.part<GemDaysState>().bought += 100; } },
        { "For your gem days", 10 * day, [](PlayerState& player) { player.part<GemDaysState>().days.insert(1); } },
        { "From your torn chart", 10 * day, [](PlayerState& player) { player.part<LotteryState>().picture.fill(1); } },
        { "For your first week's tasks", 10 * day, [](PlayerState& player) { note(player, Deed::Victory, 10); } },
        { "Your first week's gifts", 10 * day, [](PlayerState&) {} },
        { "For your growing port", 15 * day, [](PlayerState& player) { player.buildings[0].level = 5; } },
        { "For your opinion", 15 * day, [](PlayerState& player) { player.part<FirstWeeksState>().hasRated = true; } },
        { "From the ruins", 4 * day,
            [](PlayerState& player) {
                player.part<CampaignState>().ruinsChests = { { 101, 1 }, { 102, 2 } };
            } },
        { "From the arena", day,
            [](PlayerState& player) {
                player.realm->part<ArenaRankingState>().yesterday = { player.id };
                // The player has to ask for his news here, with the ranking of yesterday already
                // in place.
                player.takeNews(player.clock);
            } },
        { "Your chests of yesterday", day,
            [](PlayerState& player) {
                for (Deed deed : { Deed::Victory, Deed::Order, Deed::Attack, Deed::ArenaFight, Deed::Upgrade, Deed::Research })
                    note(player, deed, 20);
            } },
    };
    for (const auto& one : cases) {
        SCOPED_TRACE(one.mail);
        PlayerState player = PlayerState::settled(now);
        // The calendar begins with the player, so each length can be counted from `now`.
        player.realm->part<CalendarState>().begunAt = now;
        player.advance(now + 1);
        one.win(player);
        player.advance(now + 2);
        // A second after the deed the activity still runs, and the player could claim the reward
        // himself.
        EXPECT_EQ(countMails(player, one.mail), 0);
        player.advance(now + one.length);
        // The next line dereferences what it finds, so the test must stop here if there is no
        // mail.
        ASSERT_EQ(countMails(player, one.mail), 1);
        EXPECT_FALSE(std::ranges::find(mailsOf(player), one.mail, &MailState::title)->rewards.empty());
        // Another round goes by in which nothing is earned, so the number of mails must stay at 1.
        player.advance(now + one.length + round);
        EXPECT_EQ(countMails(player, one.mail), 1);
    }
}

TEST(UnclaimedTest, OnlyGemsOfTheLastMinuteOpenNoChests)
{
    constexpr int now = 1'000'000'000;
    // The border lies at a minute: gems spent 61 seconds before the end still bring chests, those
    // spent 60 seconds before it don't.
    for (auto [secondsLeft, chests] : { std::pair(61, 1), { 60, 0 } }) {
        PlayerState player = PlayerState::settled(now);
        player.realm->part<CalendarState>().begunAt = now;
        player.advance(now + 1);
        const int end = roundOf(*player.realm, PromotionKind::SpendingPays, now + 1).endsAt;
        player.advance(end - secondsLeft);
        player.part<GemDaysState>().spent += 100;
        // The player is still active in the last second of the round, so the gems have been seen
        // before the round closes.
        player.advance(end - 1);
        player.advance(end + 1);
        EXPECT_EQ(countMails(player, "Your chests for spent gems"), chests) << secondsLeft;
    }
}

TEST(UnclaimedTest, DiceOutlastARound)
{
    constexpr int now = 1'000'000'000, round = 2160;
    PlayerState player = PlayerState::settled(now);
    player.realm->part<CalendarState>().begunAt = now;
    player.advance(now + 1);
    // What a player gets without doing anything is read here and not written down as a number, so
    // the test holds if the gift changes.
    const int free = player.part<TreasureIslandState>().dice;
    // A new round fills the dice up to the free ones but takes none away: with 5 more than the
    // free ones he keeps them all, with 1 he gets the free number, not one more than it.
    for (int left : { free + 5, 1 }) {
        player.part<TreasureIslandState>().dice = left;
        player.advance(player.clock + round);
        EXPECT_EQ(player.part<TreasureIslandState>().dice, std::max(left, free));
    }
}

TEST(UnclaimedTest, AFinalistKeepsHisPlaceWhereTheTournamentIsBrokenOff)
{
    World world;
    ServerGuest anna(world, "anna", PlayerState::veteran);
    PlayerState& player = anna.player();
    RealmState& realm = *player.realm;
    realm.advance(player.clock);
    // His entry bears the number of the realm's present cup, so he counts as taking part in this
    // one.
    player.part<TournamentState>() = { .number = realm.part<CupState>().number, .attack = { { 10001, 1, 0 } } };
    realm.part<CupState>().finalists = { { .id = player.id, .won = 2 } };
    // With its beginning moved back by an hour, the tournament no longer fits its timetable, and
    // the next advance() breaks it off.
    realm.part<CupState>().startsAt -= 3600;
    realm.advance(player.clock + 1);
    ASSERT_EQ(countMails(player, "From the tournament"), 1);
    // Two victories in the finals put him among the last 16, and he keeps that place though nobody
    // has beaten him.
    EXPECT_EQ(mailsOf(player).back().text, "Your place: last 16. The tournament was broken off, but this is still yours.");
    EXPECT_FALSE(mailsOf(player).back().rewards.empty());
}

TEST(UnclaimedTest, APlaceAmongOthersBringsItsPrizeByMailOnce)
{
    PracticeServer server;
    server.addAccount("anna", "anna", { "Anna" });
    server.edit("anna", [](PlayerState& player) {
        constexpr int pointsRace = 26, tenDays = 10 * 24 * 3600;
        RealmState& realm = *player.realm;
        // The server's clock runs by itself, so the test works with a round ahead of it and not
        // with one that may be about to end.
        const int now = roundOf(realm, pointsRace, player.clock).endsAt + 3600; // after the beginning of the next round
        const Round round = roundOf(realm, pointsRace, now);
        player.advance(round.startsAt);
        note(player, Deed::ArenaFight, 2);
        player.advance(round.startsAt + 1);
        found(realm, { .name = "Gulls", .leader = player.id }, player.clock);
        // The realm passes the end three times, at once, after a second and after a minute. Each
        // further step would show a prize that is sent twice.
        for (int later : { 0, 1, 60 })
            realm.advance(round.endsAt + later);
        EXPECT_EQ(countMails(player, "Your rank in the race"), 1);
        EXPECT_EQ(countMails(player, "Your alliance's rank in the race"), 1);
        // The prize for first places comes after ten days and goes through the same three steps.
        for (int later : { 0, 1, 60 })
            player.advance(now + tenDays + later);
        EXPECT_EQ(countMails(player, "For your first places"), 1);
    });
}

TEST(UnclaimedTest, AnAlliancesRankInTheRaceBringsItsPrizeToWhoHasFoughtForIt)
{
    constexpr int pointsRace = 26, beforeTheEnd = 60;
    // The first request begins with a zero byte, at which a plain C string would end. That is why
    // the length 2 is given with each request.
    constexpr const char *ranking = "\0\1", *prize = "\1\1";
    World world;
    ServerGuest anna(world), bob(world, "bob");
    RealmState& realm = *anna.player().realm;
    const int now = client::currentTimeSeconds();
    realm.part<CalendarState>().begunAt = now - 1;
    // Bob joins the alliance but never fights, so he shares its rank without having a claim to the
    // prize.
    found(realm, { .name = "Gulls", .leader = anna.player().id }, now).members.push_back({ .id = bob.player().id });
    anna.player().advance(now);
    note(anna.player(), Deed::ArenaFight, 2);
    anna.player().advance(now);
    // Shifts the calendar so that the round ends in 60 seconds. A round of 2160 seconds that began
    // a second ago has 2159 left, so the beginning moves back by 2159 - 60 = 2099.
    realm.part<CalendarState>().begunAt -= roundOf(realm, pointsRace, now).endsAt - now - beforeTheEnd;

    for (ServerGuest* member : { &anna, &bob }) {
        const bool hasFought = member == &anna;
        EXPECT_EQ(member->ask(ServerPort::race, { ranking, 2 }), "");
        // The last byte but one of the reply tells whether the prize can be claimed: 1 for Anna, 0
        // for Bob.
        EXPECT_EQ(member->reply.unread().rbegin()[1], hasFought) << "that he can claim it";
        // An empty answer means success, so Anna's claim must go through and Bob's must bring a
        // failure.
        EXPECT_EQ(member->ask(ServerPort::race, { prize, 2 }).empty(), hasFought);
    }
    // The round ended a minute before this moment, so mails for unclaimed prizes would have been
    // sent by now.
    realm.advance(now + 2 * beforeTheEnd);
    EXPECT_EQ(countMails(bob.player(), "Your alliance's rank in the race"), 0);
}

TEST(UnclaimedTest, AnAlliancesPlaceBringsItsMembersTheirPrizeByMailOnce)
{
    PracticeServer server;
    server.addAccount("anna", "anna", { "Anna" });
    server.addAccount("bob", "bob", { "Bob" });
    for (const char* name : { "anna", "bob" })
        server.edit(name, [](PlayerState& player) {
            RealmState& realm = *player.realm;
            // The realm's clock has moved on by a week when Bob's turn comes, so the time is read
            // anew for each player.
            const int now = realm.clock;
            player.part<DonorState>().rankedWeek = player.name == "Bob" ? weekOf(now) : 0; // Bob has claimed the reward himself
            // The alliance is replaced for each player and has him as its only member, so Anna's
            // turn leaves nothing behind for Bob's.
            realm.part<AlliancesState>().all[77] = { .id = 77, .name = "Gulls", .members = { { .id = player.id } }, .points = 5 };
            // The week changes at the first step, and the two after it must not send the mail
            // again.
            for (int later : { 0, 1, 60 })
                realm.advance(now + secondsToNextWeek(now) + later);
            EXPECT_EQ(countMails(player, "For your alliance's place"), player.name == "Bob" ? 0 : 1);
        });
}
