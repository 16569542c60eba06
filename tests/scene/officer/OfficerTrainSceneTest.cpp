/*
 * Plays training and promotion of one officer on the real screen against the practice server. Each
 * test first puts an officer and a pool of merits into the server's state of "anna", logs in again
 * so that the client takes them over, and opens the screen for the id that the server has given.
 * Taps then send orders, and the checks compare the texts on the screen with the officer whom the
 * client holds. An answer takes time, so the tests wait for it before they compare.
 */
#include "scene/officer/OfficerTrainScene.h"

#include "engine/scene/Scene.h"
#include "game/officer/OfficerSystem.h"
#include "server/PlayerState.h"
#include "server/officers/OfficersState.h"
#include "stage/Income.h"
#include "stage/PlayerStage.h"

using namespace engine;
using testing::Contains;
using testing::Not;

namespace {

// Opens the screen for an officer of a common kind, who needs 20 merits for the second level and 70 for the third.
class OfficerTrainSceneTest : public PlayerStage {
protected:
    // The officer passed in is only a pattern: his sid, rank, level and exp go to a newly added
    // officer, and the id of that one is kept for the later lookups and edits.
    void open(practice::OfficerState officer, int pool, OfficerTrainScene::Purpose purpose)
    {
        game.server.edit("anna", [&](practice::PlayerState& anna) {
            anna.level = 100;
            anna.part<practice::OfficersState>().expPool = pool;
            practice::OfficerState& hired = anna.part<practice::OfficersState>().add(officer.sid, officer.rank, officer.level);
            hired.exp = officer.exp;
            id = hired.id;
        });
        // The edit reaches only the server, so the login has to come before the screen is opened
        // with the new id.
        logInAnew();
        OfficerTrainScene::open(id, purpose);
        pass(0.5f);
    }
    // Looks the officer up at each call, so that no test holds on to an object across a login. The
    // officer has to exist, which is why the test that removes him asks isOpen() instead.
    OfficerInfo& trained() const { return *OfficerSystem::instance().getTheOfficerInfoWithId(id); }
    bool isOpen() const
    {
        return std::ranges::any_of(scene->getChildren(), [](const Ref<Node>& child) { return as<OfficerTrainScene>(child) != nullptr; });
    }

    static constexpr int common = 60029;
    int id = 0;
};

} // namespace

// The bar passes through each level, and the pool loses what the officer learns.
TEST_F(OfficerTrainSceneTest, AnOfficerLearnsLevelByLevel)
{
    // Of the 200 merits, 20 and 70 pay for the second and third level. The other 110 go into the
    // fourth without reaching it, so the pool ends at 0.
    open({ .sid = common }, 200, OfficerTrainScene::Training);
    EXPECT_THAT(texts(), Contains("0/20"));
    tapOn("All they can");
    ASSERT_TRUE(runUntil([&] { return trained().getLevel() == 3; }));
    const int left = trained().getCurExp();
    // The officer has reached level 3 already, while the bar is still on its way there.
    EXPECT_THAT(texts(), Not(Contains("Lv.3")));
    ASSERT_TRUE(waitFor("Lv.2"));
    ASSERT_TRUE(waitFor("Lv.3"));
    pass(1);
    EXPECT_THAT(texts(), Contains(std::to_string(left) + "/" + std::to_string(trained().getExpForLevelUp())));
    EXPECT_EQ(OfficerSystem::instance().getCurExpInPool(), 0);
    tapOn("One level");
    EXPECT_TRUE(waitFor("There are no merits left to learn from. Read in the library, or dismiss officers whom you don't need."));
}

TEST_F(OfficerTrainSceneTest, OnlyANewLevelIsCelebrated)
{
    constexpr int levelBanner = 2727;
    // 5 of the 20 merits for the second level fill a part of the bar. The 15 that follow make
    // exactly 20, so the banner is due once.
    open({ .sid = common }, 5, OfficerTrainScene::Training);
    tapOn("All they can");
    ASSERT_TRUE(runUntil([&] { return trained().getCurExp() == 5; }));
    EXPECT_EQ(countEvents(levelBanner), 0);
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.part<practice::OfficersState>().expPool = 15; });
    pass(2); // until the bar stands still
    tapOn("All they can");
    ASSERT_TRUE(runUntil([&] { return trained().getLevel() == 2; }));
    EXPECT_EQ(countEvents(levelBanner), 1);
}

TEST_F(OfficerTrainSceneTest, ATapEndsTheLesson)
{
    open({ .sid = common }, 1'000'000, OfficerTrainScene::Training);
    tapOn("All they can");
    ASSERT_TRUE(runUntil([&] { return trained().getLevel() == 10; })); // without a promotion, the officer learns no more
    // The tap skips the rest of the animation: the final texts are expected without any time
    // passing in between.
    tap({ 320, 300 });
    EXPECT_THAT(texts(), testing::IsSupersetOf({ "Lv.10", "Only a promotion opens the next levels." }));
}

TEST_F(OfficerTrainSceneTest, TheHighestLevelAndRankAreNoDeadEnd)
{
    open({ .sid = common, .rank = 10, .level = 99 }, 10'000'000, OfficerTrainScene::Training);
    tapOn("One level");
    ASSERT_TRUE(waitFor("Nobody can teach this officer anything more."));
    EXPECT_EQ(trained().getLevel(), 100);
    tapOn("Promote");
    // With no higher rank to compare with, the page shows the present values and no price.
    EXPECT_THAT(texts(), testing::AllOf(Contains("Now"), Not(Contains("Then")), Not(Contains("The promotion takes"))));
}

TEST_F(OfficerTrainSceneTest, APromotionUsesUpCopies)
{
    open({ .sid = common, .level = 10 }, 0, OfficerTrainScene::Promotion);
    const auto copies
        = [] { return OfficerSystem::instance().getTheNumberOfCardsAvailableForPromotingTheOfficerRankWithOfficerSid(common); };
    ASSERT_EQ(copies(), 2); // before the promotion, which uses up one
    const auto gold = player().getMoney();
    // Two copies at hand, one needed.
    EXPECT_THAT(texts(), Contains("2/1"));
    tapOn("The promotion takes"); // a tap on a text has no effect
    EXPECT_EQ(trained().getRank(), 1);
    tap({ 490, 90 });
    ASSERT_TRUE(waitFor("Promoted"));
    EXPECT_EQ(trained().getRank(), 2);
    EXPECT_EQ(copies(), 1);
    hearNews();
    // Income may have come in since the gold was counted, so the check allows for it on top of the
    // price of 9000.
    EXPECT_THAT(player().getMoney(), isWithIncome(gold - 9000));
}

TEST_F(OfficerTrainSceneTest, NobodyIsACopyOfHimself)
{
    open({ .sid = common }, 0, OfficerTrainScene::Promotion); // the player has two more officers of this kind
    // The officer himself would make it three.
    EXPECT_THAT(texts(), testing::AllOf(Contains("2/1"), Not(Contains("3/1"))));
}

TEST_F(OfficerTrainSceneTest, ItClosesOnceTheOfficerIsGone)
{
    open({ .sid = common }, 0, OfficerTrainScene::Training);
    game.server.edit("anna", [&](practice::PlayerState& anna) { anna.part<practice::OfficersState>().remove({ id }); });
    logInAnew();
    pass(0.5f);
    EXPECT_FALSE(isOpen());
}
