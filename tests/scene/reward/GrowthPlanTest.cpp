/*
 * Plays the growth plan, in which a player pays gems to join and then collects gems for the levels
 * reached, by tapping through its page and reading the texts on it. A test first writes level and
 * gems into the account on the practice server and logs in again, since the edit alone changes
 * only the server's side. Changes made while the page is open reach the client through hearNews or
 * a pushed message instead.
 */
#include "common/ClientPort.h"
#include "common/ServerPort.h"
#include "game/activity/GrowUpActivity.h"
#include "scene/reward/ActivityGrowUpPlanScene.h"
#include "scene/reward/SupportCenterScene.h"
#include "server/PlayerState.h"
#include "stage/Buttons.h"
#include "stage/PlayerStage.h"

using practice::PlayerState;
using testing::Contains;
using testing::Not;

namespace {

class GrowthPlanTest : public PlayerStage {
protected:
    void arrange(int level, int gems)
    {
        game.server.edit("anna", [=](PlayerState& anna) {
            anna.level = level;
            anna.resources[PlayerState::Gems] = gems;
        });
        logInAnew();
        settle();
    }
    void openPlan()
    {
        auto hub = engine::createNode<SupportCenterScene>();
        hub->slideIn();
        hub->choose(RewardTab::GrowthPlan);
        settle();
    }
    void claim() { tap({ 542, 463 }); } // in the first row; the buttons below it are grey
    static GrowUpActivity& plan() { return *player().getGrowUpPlan(); }
};

} // namespace

TEST_F(GrowthPlanTest, WhoJoinsGetsGemsForHisLevelsOnceThoughTheLineIsCut)
{
    arrange(12, 1000);
    openPlan();
    claim();
    settle();
    EXPECT_THAT(texts(), Not(Contains("Claimed"))) << "she hasn't joined yet";
    choose("Buy");
    tapOn("Confirm");
    ASSERT_TRUE(runUntil([] { return plan().getIsJoin(); }));
    settle();
    hearNews();
    // Joining costs 1000 gems, exactly the sum arranged, so nothing is left and the 100 gems
    // expected further down can only come from the claim.
    EXPECT_EQ(player().getGemNum(), 0);

    loseTheAnswer([this] { claim(); }, ServerPort::player);
    settle();
    EXPECT_EQ(player().getGemNum(), 100);
    EXPECT_TRUE(plan().getLevelAwardFlag(10));
    expectSameAfterNewLogin();
}

TEST_F(GrowthPlanTest, ItIsForThoseWhoCanPayAndStillGrow)
{
    // Level 40 is still allowed, but 999 gems are one short of the price. Below it is the reverse,
    // with enough gems at level 41, so each half is refused for a single reason.
    arrange(40, 999);
    openPlan();
    choose("Buy");
    EXPECT_THAT(texts(), Not(Contains("Buy the growth plan for 1000 gems?")));
    tapOn("Cancel");
    arrange(41, 1000);
    choose("Buy");
    EXPECT_THAT(texts(), Contains("The growth plan is for commanders up to level 40."));
    EXPECT_FALSE(plan().getIsJoin());
}

TEST_F(GrowthPlanTest, ALevelAndNewMembersOpenRewardsWhileItIsLookedAt)
{
    arrange(9, 0);
    openPlan();
    choose("For everybody");
    claim();
    settle();
    EXPECT_THAT(texts(), Not(Contains("Claimed"))) << "there are enough members, but she is too young";
    game.server.edit("anna", [](PlayerState& anna) {
        anna.level = 10;
        anna.news.level = true;
    });
    hearNews();
    settle();
    claim();
    ASSERT_TRUE(waitFor("Claimed"));
    hearNews();
    EXPECT_GT(player().getGemNum(), 0);
    EXPECT_FALSE(ActivityGrowUpPlanScene::isHaveGrowUpPlanAward());

    constexpr int pushMembers = 71;
    client::IoBuffer members;
    members.writeByte(pushMembers);
    members.writeInt(100);
    // Level 20 is set on the server and in the client by hand, without news, and the buttons are
    // counted after that. An additional button must therefore come from the pushed message.
    game.server.edit("anna", [](PlayerState& anna) { anna.level = 20; });
    player().setLevel(20);
    const std::size_t buttons = buttonsOnScreen().size();
    game.server.push("anna", ClientPort::news, members);
    EXPECT_TRUE(runUntil([=] { return buttonsOnScreen().size() > buttons; })) << "no other reward can be claimed";
}
