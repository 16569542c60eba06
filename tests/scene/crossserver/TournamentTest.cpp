/*
 * Takes a player through the servers' tournament by shifting its beginning on the practice server
 * instead of waiting. Fleets are saved at minute 2, the 64 finalists are known at minute 11, the
 * captains fight from minute 15, the final is over by minute 30 and the next tournament has begun
 * by minute 34. After each move the CrossServerTournament singleton catches up, and the screens
 * are read from it. A few tests skip the server and hand packets of their own to the singleton or
 * to a screen.
 */
#include "server/tournament/Tournament.h"
#include "client/ClientHelpers.h"
#include "common/ServerPort.h"
#include "game/alliance/Alliance.h"
#include "game/campaign/FightMode.h"
#include "game/core/Openable.h"
#include "game/crossserver/CrossServerTournament.h"
#include "game/crossserver/CrossServerTournamentHandler.h"
#include "sample/role/Bubble.h"
#include "scene/crossserver/CrossServerBetPopup.h"
#include "scene/crossserver/CrossServerPairingPopup.h"
#include "scene/crossserver/CrossServerWarPopularityRankScene.h"
#include "server/RealmState.h"
#include "server/mail/MailboxState.h"
#include "server/tasks/Deeds.h"
#include "stage/Block.h"
#include "stage/PlayerStage.h"

#include <algorithm>

using engine::make;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace {

constexpr int shipSid = 10009;

// The whole fleet stands at position 4, which is also the key under which the tests look it up
// again.
FleetPreset ships(int count) { return { { 4, make<ChoiceFleet>(shipSid, count, 4) } }; }

class TournamentTest : public PlayerStage {
protected:
    TournamentTest() { logIn("admiral", practice::PlayerState::veteran); }
    // Moves the tournament on to this minute after its beginning, and waits until the game knows.
    void goTo(int minute)
    {
        // Both are filled in by the callback, so this relies on edit having run it before it
        // returns.
        int end = 0;
        bool isNews = false;
        game.server.edit("admiral", [&](practice::PlayerState& state) {
            practice::CupState& cup = state.realm->part<practice::CupState>();
            int now = client::currentTimeSeconds();
            // Minute 11, for example, puts the beginning 660 seconds before now.
            cup.startsAt = now - minute * 60;
            end = practice::Timetable(cup).ends();
            isNews = practice::nextInTournament(*state.realm) <= now;
        });
        // If nothing is due yet, no news will tell the client of the shifted beginning, so it has
        // to fetch it by a new login.
        if (!isNews)
            logInAnew();
        // An end that already lies in the past may never reach the client, because the next
        // tournament takes its place. In that case this doesn't wait, and callers that need the
        // new one must wait for it themselves.
        ASSERT_TRUE(runUntil([&] { return tournament().getTournamentEndTime() == end || end < client::currentTimeSeconds(); }));
        hearNews();
        settle();
    }
    // Signs up through the handler instead of the screens. It goes back to minute 2 by itself, so
    // a test can call it again for a second tournament.
    void enrol(const FleetPreset& attack, const FleetPreset& defence)
    {
        goTo(2);
        make<CrossServerTournamentHandler>()->saveFleets(attack, defence);
        ASSERT_TRUE(runUntil([] { return tournament().hasAttackFleet(); }));
    }
    static CrossServerTournament& tournament() { return CrossServerTournament::instance(); }
};

} // namespace

TEST_F(TournamentTest, APlayerGoesThroughAWholeTournament)
{
    goTo(2);
    EXPECT_TRUE(FightMode::tournament.hasWork());
    open("CrossServerWarScene");
    choose("Sign up");
    // Signing up without ships is refused on the client's screen, and the message has to be closed
    // before the fleet can be filled.
    EXPECT_THAT(texts(), Contains("Choose some ships first."));
    choose("Confirm");
    tapOn("Strongest");
    tapOn("Sign up");
    ASSERT_TRUE(waitFor("You're in the tournament. Good luck!"));
    // Ships were chosen once, yet the attack (true) and the defence (false) hold equally many
    // positions.
    EXPECT_EQ(tournament().getFleetSetting(true).size(), tournament().getFleetSetting(false).size());
    EXPECT_FALSE(FightMode::tournament.hasWork());
    expectSameAfterNewLogin();
    choose("Qualifying");
    EXPECT_THAT(texts(), Not(Contains("1 / 1"))) << "there are no fights yet";
    tapOn("Fleets");

    const int gap = client::getTimeGap();
    client::setTimeGap(gap - 4); // as if the device's clock were late
    goTo(11);
    // Put back before the checks, so that only the move to minute 11 runs with the late clock.
    client::setTimeGap(gap);
    EXPECT_EQ(tournament().getFinalsStage(), 1);
    EXPECT_EQ(tournament().getPreliminariesFightReports().size(), 24);
    EXPECT_EQ(tournament().getChallengersArray().size(), 64);
    EXPECT_TRUE(tournament().isPreliminariesIconVisible());
    choose("Qualifying");
    EXPECT_THAT(texts(), Contains("1 / 2"));
    EXPECT_THAT(texts(), Contains("You're through to the finals!"));
    // Reading the qualifying page is what takes the icon away; it was still visible before.
    EXPECT_FALSE(tournament().isPreliminariesIconVisible());
    expectSameAfterNewLogin();

    // A copy, because each move of the tournament and each answer may replace the array. Later
    // lookups go by its id.
    const CrossServerChallenger captain = tournament().getChallengersArray().front();
    std::int64_t gems = player().getGemNum();
    make<CrossServerTournamentHandler>()->bet(captain.id, 300);
    ASSERT_TRUE(runUntil([&] { return tournament().getChallengerWithId(captain.id)->betNumber == 300; }));
    hearNews();
    EXPECT_EQ(player().getGemNum(), gems - 300);
    choose("Finals");
    EXPECT_THAT(texts(), Contains("1 / 4"));
    expectSameAfterNewLogin();

    goTo(15);
    make<CrossServerTournamentHandler>()->bet(captain.id, 300); // the bet comes too late, since the captains fight already
    ASSERT_TRUE(waitFor("It's too late for that: the round has begun."));
    tapOn("Confirm");
    // The rounds are visited one after another, three minutes apart, because the server fights
    // them only when it is there at the time. A jump straight to the end would leave them
    // unfought.
    for (int minute : { 15, 18, 21, 24, 27 }) {
        goTo(minute);
        expectSameAfterNewLogin();
    }
    goTo(30);
    EXPECT_TRUE(tournament().checkIfTheTournamentFinalMatchIsFinished());
    // From 64 captains to one takes six rounds (32, 16, 8, 4, 2, 1), so the winner has won six
    // times.
    EXPECT_EQ(tournament().getChallengersArray().front().wonBattleNumber, 6);
    // Nothing is changed here: edit serves to look into the server's state.
    game.server.edit("admiral", [](practice::PlayerState& state) {
        EXPECT_GT(timesOf(state, practice::Deed::Duel), 0);
        EXPECT_EQ(std::ranges::count(mailsOf(state), "Servers' tournament", &practice::MailState::title), 1) << "whether he is through";
    });
    EXPECT_EQ(tournament().getRankRewardStatus(), CrossServerTournament::Claimable);
    ASSERT_TRUE(tournament().getRewards(tournament().getTheRankRewardTypeAvailable()));
    gems = player().getGemNum();
    make<CrossServerTournamentHandler>()->claimReward(true);
    ASSERT_TRUE(runUntil([] { return tournament().getRankRewardStatus() == CrossServerTournament::Claimed; }));
    hearNews();
    EXPECT_GT(player().getGemNum(), gems);
    expectSameAfterNewLogin();

    goTo(34); // the next tournament has begun
    // goTo may return before the client has heard of the new tournament, since the old end is over
    // by now.
    ASSERT_TRUE(runUntil([] { return tournament().getFinalsStage() == 0; }));
    EXPECT_FALSE(tournament().hasAttackFleet());
    EXPECT_EQ(tournament().getFinalsStage(), 0);
    expectSameAfterNewLogin();
}

TEST_F(TournamentTest, WhatNobodyHasFetchedComesByMail)
{
    // Adds up the gems of all mails with this title, from every tournament so far, so the second
    // expectation below includes the first.
    auto gemsByMail = [this] {
        std::int64_t gems = 0;
        game.server.edit("admiral", [&](practice::PlayerState& state) {
            for (const practice::MailState& mail : mailsOf(state))
                for (const practice::RewardState& reward : mail.rewards)
                    gems += mail.title == "From the tournament" && reward.type == 7 ? reward.amount : 0;
        });
        return gems;
    };
    enrol(ships(5), ships(5));
    goTo(11);
    make<CrossServerTournamentHandler>()->bet(tournament().getChallengersArray().front().id, 500);
    hearNews();
    goTo(40); // as if the server had been off during the finals, so that nobody has fought them
    EXPECT_EQ(gemsByMail(), 520); // the stake of 500, and 20 for the player's place

    enrol(ships(5), ships(5));
    // This time the server is there for each round, so the reward is ready in the game and the
    // bubble shows it. It is left unclaimed on purpose to go out by mail.
    for (int minute : { 11, 15, 18, 21, 24, 27, 30 })
        goTo(minute);
    EXPECT_TRUE(player().isShowBubble(Bubble::rewards, 0));
    goTo(40);
    // The 520 from before and 20 for the place in this tournament; there was no bet this time.
    EXPECT_EQ(gemsByMail(), 540);
}

TEST_F(TournamentTest, ABetThatNobodyAnswersIsPaidOnce)
{
    goTo(11);
    int captain = tournament().getChallengersArray().front().id;
    std::int64_t gems = player().getGemNum();
    game.server.misbehave(practice::Fault::LoseReply, 1, ServerPort::tournament);
    // The bet and the cut both happen inside the new login, so the client comes back without
    // knowing what became of its request.
    logInAnew([&] {
        make<CrossServerTournamentHandler>()->bet(captain, 500);
        game.server.dropConnections();
    });
    hearNews();
    // It doesn't matter whether the bet got through: what was spent has to match the stake on
    // record, be it 0 or 500.
    EXPECT_EQ(gems - player().getGemNum(), tournament().getChallengerWithId(captain)->betNumber);
}

TEST_F(TournamentTest, AnUntouchedFleetStaysAsItWasRegisteredWhileItsShipsAreAtSea)
{
    enrol(ships(300), ships(200));
    // Only 10 of the 300 registered ships are left at home. A fleet checked against these would
    // shrink, which the next lines rule out.
    game.server.edit("admiral", [](practice::PlayerState& state) { state.ships[shipSid] = 10; });
    logInAnew();
    open("CrossServerWarScene");
    choose("Fleets");
    EXPECT_THAT(texts(), Contains("300"));
    choose("Defence");
    tapOn("Strongest");
    tapOn("Save");
    ASSERT_TRUE(waitFor("Saved."));
    ASSERT_EQ(tournament().getFleetSetting(true).size(), 1);
    // Saving the defence sends both fleets along, and the attack must come through it with its 300
    // ships.
    EXPECT_EQ(tournament().getFleetSetting(true).at(4)->num, 300);
    // The strongest defence fills several positions, which shows that the new choice was saved in
    // place of the single one.
    EXPECT_GT(tournament().getFleetSetting(false).size(), 1);
    expectSameAfterNewLogin();
}

TEST_F(TournamentTest, WhoeverReachesItsLevelSeesAllOfIt)
{
    game.server.edit("admiral", [](practice::PlayerState& admiral) {
        admiral.level = 21;
        // One level too low, and with no trace of the tournament, as for a player who has never
        // been in it.
        admiral.part<practice::TournamentState>() = {};
    });
    logInAnew();
    hearNews();
    EXPECT_FALSE(tournament().isRunning());
    game.server.edit("admiral", [](practice::PlayerState& admiral) { admiral.level = 22; });
    hearNews();
    // No new login in between: reaching level 22 alone has to bring both the times and the lists
    // of rewards.
    EXPECT_TRUE(runUntil([] { return tournament().isRunning() && tournament().getRewards(CrossServerTournament::ChampionReward); }));
}

TEST_F(TournamentTest, WhoeverIsOutHasNoFleetsToChange)
{
    // A single ship on each side is too weak to get through the qualifying fights.
    enrol(ships(1), ships(1));
    goTo(11);
    open("CrossServerWarScene");
    choose("Fleets");
    EXPECT_THAT(texts(), Contains("Fleets can't be saved now: you're out of it"));
}

TEST_F(TournamentTest, ReportsOfPairingsCanBeReadByEverybody)
{
    goTo(15);
    open("CrossServerWarScene");
    std::vector<CrossServerBattleGroupInfo> groups = tournament().getBattleGroups(CrossServerMatchInfo::Last64, 3);
    ASSERT_EQ(groups.size(), 4);
    // Refers into the local groups, so it lasts as long as they do.
    const CrossServerFightReport& report = groups.back().fightReports.back();
    ASSERT_NE(report.fightResult, CrossServerFightReport::NotFought);
    EXPECT_EQ(report.sides[0].name, groups.back().challengers[1].name); // in a group, the second captain meets the fourth
    EXPECT_EQ(report.sides[1].name, groups.back().challengers[3].name);
    CrossServerPairingPopup::create(report, "crossServerWar_top_1")->show();
    settle();
    tap({ 320, 551 }); // opens the battle in which the first captain attacks
    ASSERT_TRUE(waitFor("The attacker's officers"));
    EXPECT_THAT(texts(), Contains("The defender's officers"));
}

TEST_F(TournamentTest, TheRewardsScreenShowsTheEndAndLetsThePlayerClaim)
{
    enrol(ships(5), ships(5));
    open("CrossServerAwardScene");
    EXPECT_THAT(texts(), Contains("The tournament isn't over yet."));
    // Between the end of the final at minute 30 and the next tournament at minute 34, the reward
    // can be claimed.
    goTo(31);
    ASSERT_TRUE(tournament().checkIfTheTournamentFinalMatchIsFinished());
    EXPECT_THAT(texts(), Not(Contains("The tournament isn't over yet.")));
    choose("Claim");
    ASSERT_TRUE(runUntil([] { return tournament().getRankRewardStatus() == CrossServerTournament::Claimed; }));
    settle();
    tap({ 320, 30 }); // closes the pictures of the rewards
    settle();
    EXPECT_THAT(texts(), Not(Contains("Claim")));
    choose("Final places");
    EXPECT_THAT(texts(), Contains(player().getName()));
    EXPECT_THAT(texts(), Contains(tournament().getChallengersArray().front().name));
    expectSameAfterNewLogin();
}

TEST_F(TournamentTest, TheRewardsCanBeClaimedAlsoIfTheirNewsComesBeforeTheFinalEndsByTheDevicesClock)
{
    enrol(ships(5), ships(5));
    const int now = client::currentRectifiedTimeSeconds();
    Block end;
    // Sets the end of the last stage five seconds ahead by the client's corrected clock, while the
    // packet after it already says that the reward can be claimed.
    end.b(1).i(0, now + 600, 0, 0, 0, 0, 22, now - 60, now + 5, CrossServerTournament::lastStage);
    tournament().readBriefInfo(end.buffer);
    tournament().readRewardStatuses(Block().b(0, CrossServerTournament::Claimable).buffer);
    open("CrossServerAwardScene");
    ASSERT_THAT(texts(), Contains("The tournament isn't over yet."));
    // Brings the clock to that end. No packet arrives meanwhile, so the open screen has to notice
    // it by itself.
    pass(5);
    EXPECT_THAT(texts(), Contains("Claim"));
    EXPECT_THAT(texts(), Not(Contains("The tournament isn't over yet.")));
}

TEST_F(TournamentTest, TheFavouritesFollowTheRounds)
{
    goTo(11);
    openScreen("CrossServerWarPopularityRankScene");
    ASSERT_TRUE(waitFor("Last 64"));
    EXPECT_THAT(texts(), Not(Contains("Last 32")));
    // The screen stays open while the round changes, so its heading has to follow without being
    // opened anew.
    goTo(15);
    EXPECT_TRUE(waitFor("Last 32"));
    goTo(26);
    EXPECT_TRUE(waitFor("Final"));
}

TEST_F(TournamentTest, WhoReadsOnKeepsHisPlaceWhenARoundBegins)
{
    enrol(ships(5), ships(5));
    goTo(11);
    open("CrossServerWarScene");
    choose("Qualifying");
    // Choosing the opponent's name unfolds the fight's row; "Your attack" is visible only while it
    // is open.
    choose(tournament().getPreliminariesFightReports().front().sides[1].name);
    ASSERT_TRUE(isShown("Your attack"));
    open("CrossServerWarPopularityRankScene");
    const std::string last = texts()[texts().size() - 3]; // the name of the last favourite
    // Eight drags of 700 units bring the list to its end, where the last favourite is.
    for (int i = 0; i < 8; ++i)
        drag({ 320, 200 }, { 320, 900 });
    settle();
    goTo(15);
    choose(last);
    EXPECT_TRUE(isShown("Alliance")) << "his card opens, since the list has stayed at its end";
    EXPECT_TRUE(isShown("Your attack")) << "the fight's row is still open";
}

TEST_F(TournamentTest, WhoHasNoPlaceAmongTheFavouritesReadsSo)
{
    goTo(11);
    openScreen("CrossServerWarPopularityRankScene");
    ASSERT_TRUE(waitFor("Last 64"));
    // The screen opened last is the last child of the scene. Anything laid over it would be found
    // instead and make the cast fail.
    auto* screen = engine::as<CrossServerWarPopularityRankScene>(director.getRunningScene()->getChildren().back().get());
    ASSERT_TRUE(screen);
    constexpr int ranking = 5, notRanked = 0;
    Block reply;
    reply.b(1, 1).i(7).t("Rita").b(1).s(64).i(500).b(1); // a favourite, then the player himself
    // The player's own line carries a 9 ahead of his id, together with notRanked. The screen must
    // show a dash in its place, as checked below.
    reply.b(9).i(player().getId()).b(notRanked).s(0).i(0);
    client::ActionEvent event(client::ActionEvent::succeeded, make<engine::Integer>(ranking), make<client::IoBuffer>(reply.buffer));
    // Hands the answer straight to the screen, with the command's number first and the payload
    // second, as if it had come from the server.
    screen->action(event);
    EXPECT_THAT(texts(), testing::IsSupersetOf({ "Rita", "-", "Not ranked" }));
    EXPECT_THAT(texts(), Not(Contains("9")));
}

TEST_F(TournamentTest, ARoundThatHasntBegunNamesNobody)
{
    goTo(11);
    open("CrossServerWarScene");
    const CrossServerChallenger captain = tournament().getChallengersArray().front();
    Block early;
    // All 32 seats of the next round name the same captain although the round of 64 hasn't been
    // fought. His name must stay hidden until the round begins.
    early.s(1).s(CrossServerMatchInfo::Last32).i(32);
    for (int seat = 0; seat < 32; ++seat)
        early.i(captain.id);
    tournament().readMatchInfos(early.i(0).buffer);
    choose("Last 32");
    EXPECT_THAT(texts(), Contains("Not known yet"));
    EXPECT_THAT(texts(), Not(Contains(captain.name)));
    EXPECT_THAT(texts(), Contains("1 / 2"));
    choose("Last 16");
    EXPECT_THAT(texts(), Not(Contains("1 / 1")));
}

TEST_F(TournamentTest, ABetIsntOfferedAnyMoreOnceTheCaptainsFight)
{
    goTo(11);
    CrossServerBetPopup::create(tournament().getChallengersArray().front())->show();
    settle(2);
    EXPECT_THAT(texts(), Contains("Bet"));
    goTo(15);
    // The popup is already open when the round begins, so it has to withdraw its offer by itself.
    EXPECT_TRUE(waitFor("Bets are only taken before the round of 64."));
    settle();
    // Contains compares whole texts, so the sentence that begins with "Bets" doesn't count as the
    // button.
    EXPECT_THAT(texts(), Not(Contains("Bet")));
}

TEST_F(TournamentTest, ATapOnAFavouriteTellsWhoHeIs)
{
    goTo(11);
    openScreen("CrossServerWarPopularityRankScene");
    ASSERT_TRUE(waitFor("Bets"));
    settle();
    constexpr std::size_t headTexts = 5;
    const std::string name = texts().at(headTexts); // the first favourite comes after the texts of the head
    std::vector<CrossServerChallenger> captains = tournament().getChallengersArray();
    auto favourite = std::ranges::find(captains, name, &CrossServerChallenger::name);
    ASSERT_NE(favourite, captains.end());
    // The list doesn't show the server's name, so its appearance after the tap proves that the
    // card has opened.
    EXPECT_THAT(texts(), Not(Contains(favourite->serverName)));
    tapOn(name);
    EXPECT_TRUE(waitFor(favourite->serverName));
}

TEST_F(TournamentTest, AFavouriteOfThisServerIsNamedWithHisAlliance)
{
    goTo(11);
    game.server.edit("admiral", [](practice::PlayerState& state) {
        practice::CaptainState& first = state.realm->part<practice::CupState>().finalists.front();
        // Takes the place of the first finalist with the player's own data, so that one favourite
        // belongs to this server and has an alliance known here.
        first = captainOf(state);
        first.power = 10'000'000;
    });
    openScreen("CrossServerWarPopularityRankScene");
    ASSERT_TRUE(waitFor(player().getName()));
    settle();
    tapOn(player().getName());
    EXPECT_TRUE(waitFor(Alliance::own()->getName()));
}
