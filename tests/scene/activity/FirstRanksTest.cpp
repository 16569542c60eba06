/*
 * Checks the race in which players are ranked by power or by stars. The fixture asks the server
 * what is on, a test opens the race's screen for one of the two promotions, and the texts on that
 * screen are compared with what the server's state should lead to. The tests change that state
 * directly through edit, so the client has to ask or log in again before it can show the change.
 */
#include "server/activities/FirstRanks.h"
#include "client/ClientHelpers.h"
#include "common/ServerPort.h"
#include "server/PlayerState.h"
#include "server/activities/Week.h"
#include "server/campaign/CampaignState.h"
#include "stage/PlayerStage.h"

using engine::Integer;
using engine::make;
using practice::PlayerState;
using testing::Contains;
using testing::Not;

namespace {

class FirstRanksTest : public PlayerStage {
protected:
    static constexpr int byPower = 19, byStars = 20;

    FirstRanksTest() { askWhatIsOn(); }
    void openRace(int promotion) { open("KingOfNewServerActivityScene", make<Integer>(promotion).get()); }
    void endWeek()
    {
        // Assigning a whole new state also puts the fields other than the week back to their
        // defaults, so no earlier claim is left.
        game.server.edit("anna", [](PlayerState& anna) {
            anna.part<practice::FirstRanksState>() = { .week = practice::Week::of(practice::Past::Veteran, anna.clock) };
        });
        askWhatIsOn();
    }
};

} // namespace

TEST_F(FirstRanksTest, ThePrizeIsThereOnceTheWeekIsOverAndComesOnce)
{
    openRace(byPower);
    EXPECT_THAT(texts(), Contains("You are here"));
    EXPECT_THAT(texts(), Not(Contains("Claim")));
    // Takes the topmost screen away, so that the texts read later come from a screen opened after
    // the week's end.
    director.getRunningScene()->getChildren().back()->removeFromParent();

    endWeek();
    openRace(byPower);
    ASSERT_THAT(texts(), Contains("Claim"));
    const auto gems = player().getGemNum();
    tapOn("Claim");
    closePane();
    hearNews();
    EXPECT_GT(player().getGemNum(), gems);
    EXPECT_THAT(texts(), Contains("Claimed"));
    logInAnew();
    settle();
    EXPECT_THAT(texts(), Contains("Claimed"));
}

TEST_F(FirstRanksTest, WhatCountsDecidesTheRanking)
{
    game.server.addAccount("berta", "berta", { "Berta" });
    // Stars are packed two bits to a stage: 0b111111 is 3 + 3 + 3 = 9, and Anna's 0b0111 is 3 + 1
    // = 4.
    game.server.edit("berta", [](PlayerState& berta) { berta.part<practice::CampaignState>().stars = { { 1, 0b111111 } }; });
    game.server.edit("anna", [](PlayerState& anna) { anna.part<practice::CampaignState>().stars = { { 1, 0b0111 } }; });
    openRace(byStars);
    choose("Ranking");
    EXPECT_THAT(texts(), Contains("9"));
    EXPECT_THAT(texts(), Contains("4"));
    EXPECT_THAT(texts(), Contains("Stars"));
}

TEST_F(FirstRanksTest, WithADeviceThatIsAheadItStaysOpenAndWithoutAnAnswerItGoes)
{
    client::setTimeGap(-3600);
    askWhatIsOn();
    openRace(byPower);
    pass(3);
    EXPECT_THAT(texts(), Contains("First fleets"));
    director.getRunningScene()->getChildren().back()->removeFromParent();
    // The refusal is meant for the request that the next opening sends, so it has to be set just
    // before.
    game.server.misbehave(practice::Fault::Refuse, 1, ServerPort::activity);
    openRace(byPower);
    EXPECT_THAT(texts(), Not(Contains("First fleets")));
}
