/*
 * Follows a new player through the welfare of his first week: a gift, tasks and an offer at half
 * price. The tests use the screen in the support centre and the client's RecruitWelfare side by
 * side, and messages pushed to the recruit port stand for what the server may tell at any time.
 * Deeds are noted on the server, and the client has to hear the news before the screen can show
 * them.
 */
#include "game/activity/RecruitWelfare.h"
#include "common/ClientPort.h"
#include "game/activity/RecruitHandler.h"
#include "scene/reward/SupportCenterScene.h"
#include "server/PlayerState.h"
#include "server/activities/Week.h"
#include "server/tasks/Deeds.h"
#include "stage/PlayerStage.h"

using engine::make;
using practice::PlayerState;
using testing::Contains;
using testing::Not;

namespace {

class RecruitWelfareTest : public PlayerStage {
protected:
    RecruitWelfareTest()
    {
        // The welfare needs a newcomer, so this fixture adds an account of its own and logs in
        // with it. The gems are given before the login and pay for the offer.
        game.server.addAccount("rookie", "rookie", { "Rookie" }, PlayerState::newcomer);
        game.server.edit("rookie", [](PlayerState& rookie) { rookie.give({ AwardObj::Gems, 500 }); });
        logIn("rookie");
    }
    void openWeek()
    {
        auto hub = engine::createNode<SupportCenterScene>();
        hub->slideIn();
        settle();
        // The recruit tab is one of several in the centre and must be chosen after the centre has
        // settled.
        hub->choose(RewardTab::Recruit);
        pass(0.5f);
    }
    // The first byte says what kind of message it is, and the rest is its content.
    void push(std::initializer_list<int> bytes)
    {
        client::IoBuffer push;
        for (int byte : bytes)
            push.writeByte(byte);
        game.server.push("rookie", ClientPort::recruit, push);
        hearNews();
    }
};

} // namespace

TEST_F(RecruitWelfareTest, ARookieTakesAllThatHisFirstDayOffers)
{
    ASSERT_EQ(RecruitWelfare::instance().getWelfareOneDays().size(), 1u);
    EXPECT_TRUE(RecruitWelfare::isHaveRecruitWelfareAward());
    openWeek();
    EXPECT_THAT(texts(), Contains("A gift for you"));
    tapOn("Claim");
    closePane();
    EXPECT_THAT(texts(), Contains("Claimed"));

    tapOn("Campaign");
    pass(0.5f);
    EXPECT_THAT(texts(), Contains("Win battles in the campaign: 0 of 1"));
    game.server.edit("rookie", [](PlayerState& rookie) { note(rookie, practice::Deed::Victory); });
    hearNews();
    ASSERT_TRUE(waitFor("Win battles in the campaign: 1 of 1"));
    tapOn("Claim");
    closePane();

    tapOn("Half price");
    pass(0.5f);
    const auto gems = player().getGemNum();
    tapOn("Buy");
    pass(0.5f);
    tapOn("Buy"); // answers the question whether he wants to buy
    ASSERT_TRUE(waitFor("Bought"));
    hearNews();
    EXPECT_LT(player().getGemNum(), gems);
    // Gift, task and offer are all used up now, so nothing may be announced any more, not even
    // after the new login below.
    EXPECT_FALSE(RecruitWelfare::isHaveRecruitWelfareAward());

    tapOn("Day 2");
    pass(0.5f);
    EXPECT_THAT(texts(), Contains(Global::translate("activity not open")));
    logInAnew();
    EXPECT_FALSE(RecruitWelfare::isHaveRecruitWelfareAward());
}

TEST_F(RecruitWelfareTest, TheWeekCanEndWhileItIsLookedAt)
{
    enum { Week = 1, Tasks };
    openWeek();
    ASSERT_THAT(texts(), Contains("A gift for you"));
    push({ Tasks, 0 });
    push({ Tasks, 2, 0 });
    // Neither of the two short messages may take away the three tasks of the first day.
    EXPECT_EQ(RecruitWelfare::instance().getDay(0)->tasks.size(), 3u);
    // A week of zeros ends the welfare, and the open screen has to lose its gift at once.
    push({ Week, 0, 0, 0, 0 });
    EXPECT_THAT(texts(), Not(Contains("A gift for you")));
    make<RecruitHandler>()->getDailyWelfareAward(0); // its answer comes after the week has ended
    hearNews();
    EXPECT_FALSE(RecruitWelfare::isHaveRecruitWelfareAward());
}
