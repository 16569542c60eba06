/*
 * Goes through the promotion pages that hand out rewards for gems bought or spent, days logged in,
 * an opinion given and a higher command centre. Most tests change Anna on the server, let the
 * client hear the news, and then look at the page's texts and at what she owns. A reward counts as
 * given when a "Claim" disappears and her belongings have changed. Time is moved through the
 * client's clock where a page has to end or a new day has to begin.
 */
#include "client/ClientHelpers.h"
#include "common/ClientPort.h"
#include "game/activity/EfficientPromotionsHandler.h"
#include "sample/AwardObj.h"
#include "server/PlayerState.h"
#include "server/activities/GemDays.h"
#include "server/activities/Week.h"
#include "stage/Belongings.h"
#include "stage/PlayerStage.h"

#include <algorithm>

using practice::PlayerState;
using testing::Contains;
using testing::Not;

namespace {

class PromotionPagesTest : public PlayerStage {
protected:
    PromotionPagesTest()
    {
        game.server.edit("anna", [](PlayerState& anna) {
            // Lowering what was bought before by 350 makes 350 gems count for the promotion. With
            // the 300 that a later test adds, the page shows 650 of 1000.
            anna.part<practice::GemDaysState>().boughtBefore -= 350;
            anna.part<practice::GemDaysState>().days = { 0 };
        });
        // The login brings the edited state to the client before it asks which promotions are on.
        logInAnew();
        askWhatIsOn();
    }
    long count(const std::string& text) { return std::ranges::count(texts(), text); }
    std::int64_t gemsAfter(const std::function<void()>& act)
    {
        // The result is negative if the action costs gems. News still waiting from before the call
        // would be counted too, so callers that have just given gems must hear the news first.
        const std::int64_t before = player().getGemNum();
        act();
        hearNews();
        return player().getGemNum() - before;
    }
};

} // namespace

TEST_F(PromotionPagesTest, EachGivesARewardOnceAndKnowsItAfterANewLogin)
{
    for (const char* screen :
        { "AccumulationRecharge", "AccumulationConsumption", "NoviceGradeScene", "LoginActivityScene", "RechargeActivityScene" }) {
        SCOPED_TRACE(screen);
        open(screen);
        // Some pages offer several rewards at a time, so the test compares the number of buttons
        // before and after instead of expecting none.
        const long offered = count("Claim");
        ASSERT_GT(offered, 0);
        const Belongings before = belongingsOf(player());
        tapOn("Claim");
        closePane();
        hearNews();
        EXPECT_NE(differences(before, belongingsOf(player())), "");
        EXPECT_EQ(count("Claim"), offered - 1);
        expectSameAfterNewLogin();
        EXPECT_EQ(count("Claim"), offered - 1);
        // The page goes before the next one opens, or its remaining "Claim" buttons would be
        // counted with those of the next.
        engine::Ref<engine::Node> page = director.getRunningScene()->getChildren().back();
        page->removeFromParent();
    }
}

TEST_F(PromotionPagesTest, WithADeviceThatIsAnHourAheadAllStayOpenUntilTheirEnd)
{
    const std::pair<const char*, const char*> pages[] { { "AccumulationRecharge", "Gems bought" }, { "GradeScene", "For your opinion" },
        { "NoviceGradeScene", "A port grows" }, { "LoginActivityScene", "Days at sea" }, { "RechargeActivityScene", "Gem days" } };
    client::setTimeGap(-3600);
    askWhatIsOn();
    for (const auto& [screen, title] : pages) {
        SCOPED_TRACE(screen);
        open(screen);
        pass(3);
        EXPECT_THAT(texts(), Contains(title));
    }
    // Goes to the start of the day 30 days ahead, by which all five pages must have ended. That
    // can be nearly 2,592,000 seconds, and in milliseconds this no longer fits a 32-bit int, hence
    // the 1000LL.
    const int left = practice::secondsToDay(practice::dayOf(client::currentTimeSeconds()) + 30, client::currentTimeSeconds());
    client::advanceClock(left * 1000LL);
    pass(3);
    for (const auto& [screen, title] : pages)
        EXPECT_THAT(texts(), Not(Contains(title)));
}

TEST_F(PromotionPagesTest, AMissedDayComesBackForGems)
{
    open("LoginActivityScene");
    ASSERT_THAT(texts(), Contains("Get back"));
    game.server.edit("anna", [](PlayerState& anna) { anna.give({ AwardObj::Gems, 5000 }); });
    // Hears of the 5000 gems first. Otherwise they would be part of the measured change, which
    // could then not be below zero.
    hearNews();
    const std::int64_t change = gemsAfter([this] {
        choose("Get back");
        tapOn("Confirm");
        closePane();
    });
    EXPECT_LT(change, 0);
    EXPECT_THAT(texts(), Not(Contains("Get back")));
}

TEST_F(PromotionPagesTest, GemsThatSheBuysCountAtOnceAndAClaimedDayStaysClaimed)
{
    open("RechargeActivityScene");
    tapOn("Claim");
    closePane();
    EXPECT_EQ(count("Claim"), 0);
    constexpr int pushDays = 66;
    // Sends the number of days as news, without any change to the server's own state. This shows
    // whether such a message alone could make the claimed day claimable again.
    auto push = [&](int days) {
        client::IoBuffer push;
        push.writeByte(pushDays);
        push.writeByte(days);
        game.server.push("anna", ClientPort::news, push);
        hearNews();
        pass(0.1f);
    };
    push(1);
    EXPECT_EQ(count("Claim"), 0);
    // A purchase, unlike the pushed number of days, does open another reward.
    game.server.edit("anna", [](PlayerState& anna) { anna.part<practice::GemDaysState>().bought += 300; });
    hearNews();
    pass(0.1f);
    EXPECT_EQ(count("Claim"), 1);
    open("AccumulationRecharge");
    EXPECT_THAT(texts(), Contains("650/1000"));
}

TEST_F(PromotionPagesTest, SpentGemsComeBackInPartTheNextDay)
{
    open("AccumulationConsumption");
    const std::int64_t back = gemsAfter([this] {
        tapOn("Claim");
        closePane();
    });
    EXPECT_EQ(back, 30) << "of yesterday's 300";
    // A tenth comes back, rounded down: 300 gems gave 30, and 99 give 9.
    game.server.edit("anna", [](PlayerState& anna) { anna.payGems(99); });
    hearNews();
    EXPECT_TRUE(waitFor("99"));
    EXPECT_THAT(texts(), Contains("9"));
    EXPECT_THAT(texts(), Not(Contains("Claim"))) << "before the day is over";
    const int now = client::currentTimeSeconds();
    // One second past midnight, so that the new day has surely begun.
    client::advanceClock((practice::secondsToDay(practice::dayOf(now) + 1, now) + 1) * 1000LL);
    ASSERT_TRUE(waitFor("Claim"));
}

TEST_F(PromotionPagesTest, WithNothingLeftToComeBackThePageAndItsRowGo)
{
    constexpr int pushSpent = 53, spending = 14;
    open("AccumulationConsumption");
    ASSERT_THAT(texts(), Contains("Gems spent"));
    ASSERT_TRUE(EfficientPromotionsHandler::find(spending));
    client::IoBuffer nothing;
    // The message says that there are 0 entries, which has to remove both the open page and its
    // row in the list of promotions.
    nothing.writeByte(pushSpent);
    nothing.writeByte(0);
    game.server.push("anna", ClientPort::news, nothing);
    hearNews();
    pass(1);
    EXPECT_THAT(texts(), Not(Contains("Gems spent")));
    EXPECT_FALSE(EfficientPromotionsHandler::find(spending));
}

TEST_F(PromotionPagesTest, WhoeverHasBeenInTheStoreTakesHisThanksOnce)
{
    open("GradeScene");
    choose("Rate it");
    // The notice about the copied address doesn't appear in all cases, so it is confirmed only if
    // it is there.
    if (std::ranges::count(texts(), Global::translate("addressCopied")))
        tapOn("Confirm");
    ASSERT_TRUE(waitFor("Claim"));
    const std::int64_t gems = gemsAfter([this] {
        settle();
        tapOn("Claim");
        closePane();
    });
    EXPECT_EQ(gems, 30);
    EXPECT_TRUE(waitFor("Claimed"));
}

TEST_F(PromotionPagesTest, AHigherCommandCentreOpensItsReward)
{
    open("NoviceGradeScene");
    ASSERT_THAT(texts(), Contains("5/7"));
    const long offered = count("Claim");
    game.server.edit("anna", [](PlayerState& anna) {
        // The building stands at level 6 with one second of work left. Site 0 is put into the news
        // so that the client learns of it, and two seconds later the work is done and level 7
        // opens the reward.
        anna.buildings[0].level = 6;
        anna.buildings[0].endsAt = client::currentTimeSeconds() + 1;
        anna.news.sites.insert(0);
    });
    hearNews();
    client::advanceClock(2000);
    hearNews();
    ASSERT_TRUE(waitFor("7/7"));
    EXPECT_EQ(count("Claim"), offered + 1);
}
