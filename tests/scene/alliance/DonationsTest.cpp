/*
 * Follows donations and the treasure boxes they earn from the tap on a button to the state that
 * the server keeps. The fixture first moves the clock to a day on which the boxes are open, then
 * logs in a leader. Most tests compare prices, counts or texts before and after a gift, and many
 * repeat the check after logInAnew, when the game's numbers come from the server again. Several
 * depend on short, exact pauses, because the screen treats quick taps differently from late ones.
 */
#include "client/ClientHelpers.h"
#include "common/ServerPort.h"
#include "dialogs/AnimationLayer.h"
#include "game/alliance/Alliance.h"
#include "game/alliance/AllianceBoxes.h"
#include "game/alliance/AllianceHandler.h"
#include "game/alliance/AlliancePort.h"
#include "game/core/Openable.h"
#include "scene/alliance/DonateBorder.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/activities/Week.h"
#include "server/alliance/AllianceState.h"
#include "server/net/Faults.h"
#include "stage/Block.h"
#include "stage/PlayerStage.h"

#include <functional>

using namespace engine;
using testing::AllOf;
using testing::Contains;
using testing::HasSubstr;
using testing::Not;

namespace {

// Moves the clock out of the last day of a week, when the boxes are closed.
struct OpenDay {
    OpenDay()
    {
        constexpr int day = 24 * 3600;
        // The limit is 25 hours, or 90,000 seconds. With 80,000 left the clock jumps to the start
        // of the next week; with 100,000 it stays. The extra hour keeps a running test from
        // sliding into the last day.
        int left = practice::secondsToNextWeek(client::currentTimeSeconds());
        if (left < day + 3600)
            client::advanceClock(1000LL * left);
    }
};

// The player leads an alliance.
class DonationsTest : OpenDay, public PlayerStage {
protected:
    // OpenDay is the first base, so the clock has already moved when PlayerStage is built and the
    // player logs in. Swapping the bases would change that order.
    DonationsTest()
    {
        game.server.addAccount("admiral", "admiral", { "Admiral Practice" }, practice::PlayerState::veteran);
        logIn("admiral");
    }
    // Static, so that it can stand in a list of functions without an object.
    static void openDonations() { DonateBorder::create(0)->show(); }
    // Writes down all donations that the game knows of. A new login has to tell the same.
    static std::string donations()
    {
        // "2 points, 20/2, 0 0 0 1 1" means two points for the player, an alliance of level 20
        // with experience 2, and one gift each of kinds 3 and 4. Kind 4 is money.
        const Alliance& alliance = *Alliance::own();
        std::string all = std::to_string(player().getDonateUpPoint()) + " points, " + std::to_string(alliance.getLevel()) + "/"
            + std::to_string(alliance.getExp()) + ",";
        for (int kind = 0; kind < 5; ++kind)
            all += " " + std::to_string(alliance.getDonateCount(kind));
        return all;
    }
};

} // namespace

TEST_F(DonationsTest, ADonationCostsWhatItShows)
{
    // With 15 seconds left in the minute the clock goes on by 15 and a whole minute lies ahead;
    // with 30 it stays.
    if (int left = 60 - client::currentTimeSeconds() % 60; left < 20)
        client::advanceClock(1000 * left); // at a full minute the port also earns money, which would change the sum
    openDonations();
    settle();
    std::int64_t money = player().getMoney();
    std::int64_t gems = player().getGemNum();
    choose("3K");
    choose("4"); // pays four gems for a donation of uranium
    hearNews(); // the server tells the remaining resources by push
    // A price shown as 3K is known only roughly, hence the 500 either way. Gems are compared
    // exactly.
    EXPECT_NEAR(static_cast<double>(money - player().getMoney()), 3000, 500);
    EXPECT_EQ(gems - player().getGemNum(), 4);
    // Two kinds have been given once, so the same text stands twice.
    EXPECT_THAT(texts(), Contains("Given: 1/6").Times(2));
    EXPECT_EQ(donations(), "2 points, 20/2, 0 0 0 1 1");
    logInAnew();
    EXPECT_EQ(donations(), "2 points, 20/2, 0 0 0 1 1");
}

TEST_F(DonationsTest, WhoGoesOnTappingIsAskedBeforeThePriceDoubles)
{
    openDonations();
    settle();
    const std::int64_t gems = player().getGemNum();
    tapOn("4");
    ASSERT_TRUE(pumpUntil([&] { return player().getGemNum() < gems; }));
    pass(0.7f);
    tapOn("8");
    ASSERT_TRUE(waitFor("Spend 8 gems on this?"));
    // Messages are taken in before counting, so a gift sent without asking would show up as more
    // than 4 gems.
    hearNews();
    EXPECT_EQ(gems - player().getGemNum(), 4);
    choose("Confirm");
    // The first gift cost 4 and the confirmed one 8, which makes 12.
    EXPECT_TRUE(runUntil([&] { return gems - player().getGemNum() == 12; }));
}

TEST_F(DonationsTest, WhoGoesOnTappingIsAskedBeforeHeGivesTwiceAsMuchMoney)
{
    openDonations();
    settle();
    tapOn("3K");
    ASSERT_TRUE(pumpUntil([] { return Alliance::own()->getDonateCount(4) == 1; }));
    // The eight taps spread over about 2.4 seconds. However many there are, they may lead to one
    // question but to no second gift.
    for (int taps = 0; taps < 8; ++taps) {
        pass(0.3f);
        tapOn("6K");
    }
    hearNews();
    EXPECT_EQ(Alliance::own()->getDonateCount(4), 1);
    EXPECT_THAT(texts(), Contains(HasSubstr("Pay Gold x6K?")));
    choose("Confirm");
    EXPECT_TRUE(runUntil([] { return Alliance::own()->getDonateCount(4) == 2; }));
}

TEST_F(DonationsTest, TwoQuickTapsGiveOnce)
{
    openDonations();
    settle();
    tapOn("3K");
    // Waits for both the answer and the end of the animation, so the next tap falls on the button
    // with the doubled price just 0.1 seconds later.
    ASSERT_TRUE(pumpUntil([] { return Alliance::own()->getDonateCount(4) > 0 && !AnimationLayer::instance()->isVisible(); }));
    pass(0.1f);
    tapOn("6K");
    settle();
    EXPECT_EQ(Alliance::own()->getDonateCount(4), 1);
}

TEST_F(DonationsTest, TwiceAsMuchCountsUntilTheDaysLimit)
{
    make<AllianceHandler>()->openDoubleDonate();
    hearNews();
    settle();
    openDonations();
    settle();
    // One round gives each kind once, and its price grows by 24 gems a round up to the sixth,
    // where "1/6" reaches its end.
    const int prices[] = { 24, 48, 72, 96, 120, 144 };
    for (int price : prices) {
        std::int64_t gems = player().getGemNum();
        choose("One of everything");
        choose("Gems");
        EXPECT_THAT(texts(), Contains(HasSubstr("for " + std::to_string(price) + " gems")));
        choose("Confirm");
        hearNews(); // the server tells the remaining resources by push
        EXPECT_EQ(gems - player().getGemNum(), price);
        pass(3); // until the toast has gone
    }
    // Twice the 105 points that the screen names as a day's limit: the limit holds for the gifts,
    // and the doubling comes on top.
    EXPECT_EQ(player().getDonateUpPoint(), 210);
    EXPECT_THAT(texts(), Not(Contains("One of everything")));
    std::string before = donations();
    logInAnew();
    EXPECT_EQ(donations(), before);
}

TEST_F(DonationsTest, ANewDayTakesNewOnes)
{
    openDonations();
    settle();
    choose("3K");
    hearNews();
    EXPECT_THAT(texts(), Contains("Given: 1/6"));
    pass(3); // until the toast has gone
    choose("One of everything");
    EXPECT_THAT(texts(), Contains("Cancel"));
    // Sets the last second of a day, so the 2.5 seconds that follow cross midnight while the
    // question is open.
    Global::setSystemTime(24 * 3600 - 1);
    pass(2.5f);
    EXPECT_THAT(texts(), AllOf(Contains("Given: 0/6").Times(5), Contains("Donated today: 0 of 105 points")));
    EXPECT_THAT(texts(), Not(Contains("Cancel"))) << "the price was another one";
}

TEST_F(DonationsTest, TheQuestionEndsWithTheDayThoughTheServerTellsOfItFirst)
{
    openDonations();
    settle();
    choose("One of everything");
    ASSERT_THAT(texts(), Contains("Cancel"));
    // The clock isn't touched here, so the login alone has to take the question away.
    logInAnew();
    settle();
    EXPECT_THAT(texts(), Not(Contains("Cancel")));
}

TEST_F(DonationsTest, ASkillRises)
{
    constexpr int sharedSkies = 3004;
    // Looks the skill up at each call, because a login may replace the alliance and a pointer kept
    // from before would be out of date.
    auto level = [] { return Alliance::own()->getAllianceSkill(sharedSkies)->getLevel(); };
    ASSERT_EQ(level(), 0);
    DonateBorder::create(sharedSkies)->show();
    settle();
    for (int i = 0; i < 4; ++i) {
        choose("One of everything");
        choose("Confirm");
        pass(3);
    }
    EXPECT_THAT(texts(), Contains("Shared Skies, level 1"));
    logInAnew();
    EXPECT_EQ(level(), 1);
}

TEST_F(DonationsTest, ADonationCountsOnceThoughNobodyAnswers)
{
    openDonations();
    settle();
    // The server carries out the donation, but its reply is cut off, so the game goes into the new
    // login without knowing the result. A gift sent twice would show 2 as its last count.
    logInAnew([this] {
        game.server.misbehave(practice::Fault::CutReply, 1, ServerPort::alliance);
        tapOn("3K");
    });
    settle();
    EXPECT_EQ(donations(), "1 points, 20/1, 0 0 0 0 1");
    EXPECT_THAT(texts(), Contains("Given: 1/6"));
}

TEST_F(DonationsTest, DonationsEarnTreasure)
{
    open("AllianceBoxScene");
    choose("Treasure");
    EXPECT_THAT(texts(), Contains("The first one today is free"));
    choose("Take");
    EXPECT_THAT(texts(), Contains("Left to take: 0"));
    tap({ 320, 40 }); // closes the picture of the prize
    settle();
    // After the free claim has been used, three gifts bring two new ones. Taking one leaves 1, and
    // the login has to tell the same.
    for (int i = 0; i < 3; ++i) {
        make<AllianceHandler>()->quick_donateByGem(0);
        hearNews();
    }
    settle();
    EXPECT_THAT(texts(), Contains("Left to take: 2"));
    choose("Take");
    EXPECT_THAT(texts(), Contains("Left to take: 1"));
    logInAnew();
    settle();
    EXPECT_THAT(texts(), Contains("Left to take: 1"));
}

TEST_F(DonationsTest, ANewDaysFreeClaimCanBeTakenAtOnce)
{
    open("AllianceBoxScene");
    choose("Treasure");
    choose("Take");
    settle();
    tap({ 320, 40 }); // closes the picture of the prize
    settle();
    // A request still waiting could hold back the next claim, so the first has to be finished.
    EXPECT_FALSE(AllianceBoxes::instance().isWaiting());
    // The free claim returns on the server's side. The tap has to get there although the game last
    // saw nothing left to take.
    game.server.edit("admiral", [](practice::PlayerState& admiral) { admiral.part<practice::DonorState>().hasFreeBox = true; });
    choose("Take");
    hearNews();
    // The flag is down again only if the server has really handed the box out.
    game.server.edit("admiral", [](practice::PlayerState& admiral) { EXPECT_FALSE(admiral.part<practice::DonorState>().hasFreeBox); });
}

TEST_F(DonationsTest, TheBoxIsTheOneThatIsTakenFrom)
{
    open("AllianceBoxScene");
    EXPECT_EQ(AllianceBoxes::instance().getOpenBox(), 1);
    // The box was 1 when the screen opened. With 900 points on the server, going to the treasure
    // has to fetch the new one instead of keeping the old.
    game.server.edit(
        "admiral", [](practice::PlayerState& state) { state.realm->part<practice::AlliancesState>().of(state.id)->points = 900; });
    choose("Treasure");
    EXPECT_EQ(AllianceBoxes::instance().getOpenBox(), 4);
}

TEST_F(DonationsTest, WhatCannotBeTakenSaysWhy)
{
    auto prize = [this] {
        choose("Treasure"); // leaves the ranking, so that opening it asks the server again
        choose("Ranking");
        hearNews();
        settle();
        return texts();
    };
    open("AllianceBoxScene");
    EXPECT_THAT(prize(), testing::IsSupersetOf({ HasSubstr("The ranking isn't over"), HasSubstr("Time left: ") }));
    // moves the clock into the week's last day
    client::advanceClock(1000LL * (practice::secondsToNextWeek(client::currentTimeSeconds()) - 12 * 3600));
    // If three days were left, the clock has jumped 60 hours and 12 remain. OpenDay left at least
    // about a day, so the jump goes forward.
    logInAnew();
    settle();
    choose("Treasure");
    // The text ends after the 1 because time runs on: 12 hours may already read as 11.
    EXPECT_THAT(texts(), testing::IsSupersetOf({ HasSubstr("New boxes come in 1"), HasSubstr("alliances are ranked") }));
    EXPECT_THAT(prize(), Contains(HasSubstr("hasn't donated anything")));
    game.server.edit("admiral", [](practice::PlayerState& state) {
        practice::AlliancesState& alliances = state.realm->part<practice::AlliancesState>();
        // Ten rivals with 2 points each stand before the player's alliance with 1, which puts it
        // in place 11, just outside the prizes. The 3 points set below bring it to the top.
        alliances.of(state.id)->points = 1;
        for (int id = 1001; id <= 1010; ++id)
            alliances.all[id] = { .id = id, .name = "Rival " + std::to_string(id), .points = 2 };
    });
    EXPECT_THAT(prize(), Contains(HasSubstr("only the first 10 places")));
    game.server.edit(
        "admiral", [](practice::PlayerState& state) { state.realm->part<practice::AlliancesState>().of(state.id)->points = 3; });
    EXPECT_THAT(prize(), Not(Contains(HasSubstr("prize this time"))));
    choose("Claim the prize");
    EXPECT_THAT(texts(), Contains("You have claimed your prize."));
}

TEST_F(DonationsTest, AllOfItClosesWhenThePlayerIsRemoved)
{
    const std::function<void()> screens[] = {
        openDonations,
        [this] {
            openDonations();
            settle();
            tapOn("One of everything");
        },
        [] { openScreen("GroupGrowScene"); },
        [] { openScreen("AllianceBoxScene"); },
        [this] {
            open("AllianceBoxScene");
            choose("Treasure");
            choose("Ranking");
        },
    };
    // Inside this loop open means the list's function and hides the fixture's own; the functions
    // in the list still use the latter.
    for (const auto& open : screens) {
        std::size_t before = director.getRunningScene()->getChildren().size();
        open();
        settle();
        // A screen that never opened would pass the check for closing, so this makes sure there is
        // something to close.
        EXPECT_GT(director.getRunningScene()->getChildren().size(), before);
        Block removal;
        removal.b(1).t("Admiral Practice");
        ASSERT_TRUE(game.server.push("admiral", AlliancePort::clientPort, removal.buffer));
        hearNews();
        pass(4); // until the toast has gone
        EXPECT_EQ(Alliance::own(), nullptr);
        EXPECT_EQ(director.getRunningScene()->getChildren().size(), before) << testing::PrintToString(texts());
        logInAnew(); // only the game was told of the removal: the server still has the player in the alliance
        ASSERT_NE(Alliance::own(), nullptr);
    }
}
