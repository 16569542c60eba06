/*
 * Plays battles against one stage of an alliance's challenge and checks what both the client and a
 * second member come to know of them. The fixture prepares the server's state first and then logs
 * in as Ada, so her client starts with the edited stage. The tests act through her screens or
 * handlers, let the pushes in, and compare her view with that of Bob, whose game runs beside hers
 * on the same server.
 */
#include "game/alliance/Alliance.h"
#include "game/alliance/AllianceHandler.h"
#include "game/core/Openable.h"
#include "scene/alliancebattle/AllianceChallengeScene.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/alliance/AllianceState.h"
#include "stage/FightStage.h"
#include "stage/PlayerStage.h"
#include "stage/SecondGame.h"

using engine::make;
using testing::Contains;
using testing::HasSubstr;

namespace {

constexpr int stage = 12001;
constexpr int fireSupport = 2001;

practice::PlayerState skipper(int now)
{
    practice::PlayerState player = practice::PlayerState::ofLevel(25, now);
    player.past = practice::Past::Skipper;
    return player;
}

// Ada and Bob are in one alliance and play at devices of their own. The first stage has a few ships left.
class AllianceChallengeTest : public FightStage<PlayerStage> {
protected:
    AllianceChallengeTest()
    {
        game.server.addAccount("admiral", "admiral", { "Ada" }, practice::PlayerState::veteran);
        game.server.addAccount("skipper", "skipper", { "Bob" }, skipper);
        game.server.edit("admiral", [](practice::PlayerState& ada) {
            ada.advance(ada.clock + 1);
            // Of six positions only the fourth and fifth still have ships, 400 and 300. The tests
            // meet this state again as a progress of 20 and as "400 of 600 ships".
            ada.realm->part<practice::AlliancesState>().of(ada.id)->battle.stages[stage].left = { 0, 0, 0, 400, 300, 0 };
        });
        logIn("admiral");
    }
    // Ends with the battle's result on the screen, so the caller can read it and has to choose
    // "Continue" himself.
    void fight()
    {
        AllianceChallengeScene::create(stage)->slideIn();
        settle();
        choose("Fight");
        tapOn("Strongest");
        tapOn("Attack");
        skipFight();
    }
    static int progress() { return Alliance::own()->getChallenge(stage)->getProgress(); }
    static std::int64_t progressOf(SecondGame& other) { return other.belongings()["alliance stage " + std::to_string(stage)]; }
    void takeChest()
    {
        // Asks through the handler instead of a button, so a test can ask a second time even when
        // no screen would offer the chest.
        make<AllianceHandler>()->getAllChallengeAward({ stage });
        hearNews();
        settle();
    }
};

} // namespace

TEST_F(AllianceChallengeTest, TwoMembersBeatAStageAndEachOpensHisChestOnce)
{
    SecondGame bob(game.server, "skipper");
    EXPECT_EQ(progress(), 20);
    EXPECT_EQ(progressOf(bob), 20);
    fight();
    EXPECT_THAT(texts(), Contains("Your alliance gains 120 experience."));
    choose("Continue");
    hearNews();
    bob.live(0.5f);
    EXPECT_EQ(progress(), Challenge::beaten);
    EXPECT_EQ(progressOf(bob), Challenge::beaten);
    EXPECT_EQ(player().getChallengeCount(), 1);

    // Both checks below use this one base. The first chest brings 10 gems, and the second request
    // must leave the sum at 10, not 20.
    std::int64_t gems = player().getGemNum();
    takeChest();
    EXPECT_EQ(player().getGemNum(), gems + 10);
    takeChest();
    EXPECT_EQ(player().getGemNum(), gems + 10);
    // The victory is shared, but the opened chest isn't: Bob stays at beaten while Ada goes on to
    // chestTaken.
    bob.live(0.5f);
    EXPECT_EQ(progressOf(bob), Challenge::beaten) << "that chest is his own";
    logIn("admiral"); // logInAnew would cut Bob's connection, too
    EXPECT_EQ(progress(), Challenge::chestTaken);
    EXPECT_EQ(player().getChallengeCount(), 1);
}

TEST_F(AllianceChallengeTest, SupportIsUsedUpByTheFight)
{
    // The item is put into the server's state, so the client has to log in again before it can
    // offer it.
    game.server.edit("admiral", [](practice::PlayerState& ada) { ada.props[fireSupport] = 1; });
    logInAnew();
    AllianceChallengeScene::create(stage)->slideIn();
    settle();
    EXPECT_THAT(texts(), testing::IsSupersetOf({ "400 of 600 ships", "0 of 600 ships", "Items: 1", "Fights used: 0 of 5" }));
    choose("Use");
    EXPECT_THAT(texts(), Contains("Better not"));
    choose("Fight");
    tapOn("Strongest");
    tapOn("Attack");
    // The count is checked once the fight has begun, without waiting for its result. The item is
    // thus spent by attacking, not by winning.
    ASSERT_TRUE(runUntil([] { return Global::isFighting; }));
    hearNews();
    EXPECT_EQ(player().getPropNum(fireSupport), 0);
}

TEST_F(AllianceChallengeTest, AFightThatIsRefusedCostsNothing)
{
    AllianceChallengeScene::create(stage)->slideIn();
    settle();
    choose("Fight");
    // This edit has to come after "Fight" was chosen. The client then still offers a battle for
    // ships that are gone on the server, and the refusal comes as the answer to "Attack".
    game.server.edit("admiral",
        [](practice::PlayerState& ada) { ada.realm->part<practice::AlliancesState>().of(ada.id)->battle.stages[stage].left = { 0 }; });
    tapOn("Strongest");
    tapOn("Attack");
    EXPECT_TRUE(waitFor("This enemy has already been beaten."));
    settle();
    EXPECT_EQ(player().getChallengeCount(), 0);
    EXPECT_FALSE(isOnScreen("Fights used: 0 of 5")) << "nothing is left to do there";
}
