/*
 * Fights and sweeps duels with CampaignHandler and follows the results through the server,
 * OfficerSystem and the open screen. The counts in OfficerSystem change as soon as an answer
 * arrives, while the text on the screen waits for the event at the end of a battle. Tests
 * therefore wait for the data first and fire that event themselves. A new login then shows which
 * results the server has kept.
 */
#include "game/campaign/CampaignHandler.h"
#include "game/core/Openable.h"
#include "game/core/Tell.h"
#include "game/officer/OfficerSystem.h"
#include "scene/battle/FightScene.h"
#include "server/PlayerState.h"
#include "server/officers/OfficersState.h"
#include "stage/PlayerStage.h"
#include "stage/StrongestFleet.h"

using namespace engine;
using testing::Contains;

namespace {

class OfficerChallengeTest : public PlayerStage {
protected:
    OfficerChallengeTest() { logIn("admiral", practice::PlayerState::veteran); }
    // No battle scene runs here, so the event that the screen waits for is fired by hand.
    static void endBattle() { fire(FightScene::eventStarsChanged); }
    static int duels() { return OfficerSystem::instance().getOfficerChallengeCurrentCount(); }
    static int stars() { return OfficerSystem::instance().getOfficerChallengeStar(weakest); }
    int chips() const
    {
        int sum = 0;
        for (const auto& held : OfficerSystem::instance().getTheOfficerChipsArray())
            sum += held->getChipsNumber();
        return sum;
    }

    static constexpr int weakest = 8501;
};

} // namespace

TEST_F(OfficerChallengeTest, AWonDuelBringsChipsAndCanBeSwept)
{
    const int energy = player().getEnergy();
    const int before = chips();
    openScreen("OfficerChallengeScene");
    pass(0.5f);
    make<CampaignHandler>()->attack(weakest, strongestFleet());
    ASSERT_TRUE(runUntil([] { return duels() == 1; }));
    EXPECT_EQ(stars(), 3);
    hearNews();
    EXPECT_GT(chips(), before);
    EXPECT_THAT(texts(), Contains("Fights used: 0 of 5")) << "the news wait for the battle's end";
    endBattle();
    EXPECT_THAT(texts(), Contains("Fights used: 1 of 5"));

    // The duel that was won and four sweeps make 1 + 4 = 5, the limit of the day. The single sweep
    // after them must be refused.
    make<CampaignHandler>()->sweep(weakest, 4);
    ASSERT_TRUE(waitFor("Fights used: 5 of 5"));
    make<CampaignHandler>()->sweep(weakest, 1);
    ASSERT_TRUE(waitFor("You have fought here as often as you may today."));
    // Neither the duel nor the sweeps may cost energy.
    EXPECT_EQ(player().getEnergy(), energy);

    logInAnew();
    EXPECT_EQ(duels(), 5);
    EXPECT_EQ(stars(), 3);
    // as if the player's duels had been on an earlier day
    game.server.edit("admiral", [](practice::PlayerState& admiral) { admiral.part<practice::OfficersState>().day = 0; });
    hearNews();
    // The screen takes over the new count with this event, as it did after the duel.
    endBattle();
    EXPECT_THAT(texts(), Contains("Fights used: 0 of 5"));
}

TEST_F(OfficerChallengeTest, StarsAreNeverLost)
{
    OfficerSystem::instance().setOfficerChallengeStar(3, weakest);
    // A worse result must not replace a better one: 3 stars stay although 1 is set later.
    OfficerSystem::instance().setOfficerChallengeStar(1, weakest);
    EXPECT_EQ(stars(), 3);
}
