#include "client/ClientHelpers.h"
#include "game/alliancewar/NewAllianceWarHandle.h"
#include "game/alliancewar/NewAllianceWarManager.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/alliancewar/Hegemony.h"
#include "server/alliancewar/WarChest.h"
#include "stage/PlayerStage.h"

using namespace engine;

namespace {

NewAllianceWarManager& war() { return NewAllianceWarManager::getInstance(); }

// What an open screen shows, which has to be the same after a new login
std::string shown()
{
    std::string fights;
    for (const auto& fight : war().theFightShowDataArray)
        fights += " " + fight->getName_my() + (fight->getIsWin() ? " beats " : " loses to ") + fight->getName_enemy();
    return "stage " + std::to_string(war().getNewAllianceWarStage()) + ", round " + std::to_string(war().getAllianceWarRounds()) + ", "
        + std::to_string(war().getRemainingPlayerNum()) + " against " + std::to_string(war().theEnemyAlliance.getRemainingPlayerNum())
        + (war().isMyAllianceWin ? ", winning" : "") + fights;
}

class NewAllianceWarTest : public PlayerStage {
protected:
    NewAllianceWarTest()
    {
        game.server.addAccount("admiral", "admiral", { "Admiral Practice" }, practice::PlayerState::veteran);
        logIn("admiral");
        game.server.edit("admiral", [](practice::PlayerState& state) {
            chestOf(*state.realm, *state.realm->alliances.of(state.id)).material = practice::neededMaterial;
        });
        hearNews();
    }
    void passUntil(int stage)
    {
        for (int i = 0; i < 60 && war().getNewAllianceWarStage() != stage; ++i)
            passSomeTime();
        ASSERT_EQ(war().getNewAllianceWarStage(), stage);
    }
    void passSomeTime()
    {
        client::advanceClock(15'000);
        game.server.edit("admiral", [](practice::PlayerState& state) { state.realm->advance(client::currentTimeSeconds()); });
        for (int i = 0; i < 3; ++i) // the news come behind an answer, and make the game ask for the rest
            hearNews();
    }
};

} // namespace

TEST_F(NewAllianceWarTest, AnOfficerEnrolsAndTheWarIsRightThroughoutAlsoAfterACutLine)
{
    NewAllianceWarManager::enrollAllianceWar();
    hearNews();
    ASSERT_TRUE(war().getenrollStage());
    game.server.edit("admiral",
        [](practice::PlayerState& state) { enrol(*state.realm, *state.realm->alliances.of(state.id), state, state.defence, state.clock); });
    hearNews();
    EXPECT_EQ(war().getEnrollPlayerNum(), 1);

    passUntil(NewAllianceWarManager::Fighting);
    while (!war().isDecided())
        passSomeTime();
    ASSERT_EQ(war().theFightShowDataArray.size(), 1u);
    EXPECT_EQ(war().theFightShowDataArray[0]->getName_my(), "Admiral Practice");
    std::string before = shown();
    logInAnew();
    hearNews();
    EXPECT_EQ(shown(), before);
    make<NewAllianceWarHandle>()->getRankData();
    hearNews();
    ASSERT_EQ(war().theRankArray1.size(), 1u);
    EXPECT_EQ(war().theRankArray1[0]->getWinNum(), war().isMyAllianceWin ? 1 : 0);
    passUntil(NewAllianceWarManager::Finished);
    passUntil(NewAllianceWarManager::Enrolment);
    EXPECT_FALSE(war().getenrollStage());
}
