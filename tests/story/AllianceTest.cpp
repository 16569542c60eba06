/*
 * Lets the leader of an alliance promote a member, change the notice, hand over the lead and
 * leave, and checks after the steps that the other member's game agrees. Ada acts through the real
 * screens, while Bob's game runs on the same server and learns of it by pushes. The order matters:
 * the lead passes to Bob before Ada leaves.
 */
#include "game/alliance/Alliance.h"
#include "game/alliance/AllianceHandler.h"
#include "scene/alliance/AllianceMemberSettingScene.h"
#include "server/PlayerState.h"
#include "stage/PlayerStage.h"
#include "stage/SecondGame.h"

using engine::make;

namespace {

practice::PlayerState skipper(int now)
{
    practice::PlayerState player = practice::PlayerState::settled(now);
    player.past = practice::Past::Skipper;
    return player;
}

// Two members of an alliance, each at his own device. The player leads it.
class AllianceStoryTest : public PlayerStage {
protected:
    AllianceStoryTest()
    {
        game.server.addAccount("admiral", "admiral", { "Ada" }, practice::PlayerState::veteran);
        game.server.addAccount("skipper", "skipper", { "Bob" }, skipper);
        logIn("admiral");
        open("AllianceScene");
    }
    // Finds Bob by name in the player's own alliance, so both must still be members when this is
    // called.
    void openBob()
    {
        AllianceMemberSettingScene::create(Alliance::own()->getMember("Bob")->getMemberId())->show();
        settle();
    }
    void compare(SecondGame& bob)
    {
        hearNews();
        bob.live(0.5f);
        // Compares only what members have in common. The differences come as text, so a failure
        // shows what deviates.
        EXPECT_EQ(differences(sharedOf(bob.belongings()), sharedOf(belongingsOf(player()))), "");
    }
};

} // namespace

TEST_F(AllianceStoryTest, BothMembersSeeWhatTheLeaderDecides)
{
    constexpr engine::Point deputyButton { 320, 481 };
    constexpr engine::Point leaderButton { 150, 481 };
    SecondGame bob(game.server, "skipper");
    openBob();
    tap(deputyButton);
    settle();
    tapOn("Confirm");
    compare(bob);
    EXPECT_EQ(Alliance::own()->getMember("Bob")->getMilitaryRank(), MemberInfo::Deputy);

    // Has no check of its own; the next compare() covers the notice together with the new leader.
    make<AllianceHandler>()->editAllianceNotice("For all", "For us");
    openBob();
    tap(leaderButton);
    settle();
    tapOn("Confirm");
    compare(bob);
    EXPECT_EQ(Alliance::own()->getOwnMilitaryRank(), MemberInfo::Ordinary);

    AllianceMemberSettingScene::exitAlliance();
    settle();
    tapOn("Confirm");
    ASSERT_TRUE(waitFor("You have left the alliance."));
    settle();
    EXPECT_THAT(texts(), testing::Not(testing::Contains("Your alliance")));
    // compare() no longer fits, since the two don't share an alliance now. Bob's game must simply
    // have dropped the entry about Ada.
    bob.live(0.5f);
    EXPECT_FALSE(bob.belongings().contains("office of Ada"));
}
