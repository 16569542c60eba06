/*
 * Takes the gifts of the reward hub as a player would and compares what the client then owns with
 * what each page promised. The fixture fills Anna's account before the first login, and openHub
 * adds a fresh hub to the screen. Tests then choose a tab, tap its button and check both the
 * belongings and RewardTab's waits(), which tells whether a tab still has something to take. Where
 * a test needs another state, it edits the server and logs in anew, or moves the clock forward.
 */
#include "client/ClientHelpers.h"
#include "common/ServerPort.h"
#include "game/core/Global.h"
#include "sample/role/Player.h"
#include "scene/reward/SupportCenterScene.h"
#include "server/PlayerState.h"
#include "server/tasks/Deeds.h"
#include "server/welfare/WelfareState.h"
#include "stage/Belongings.h"
#include "stage/MainScreenStage.h"

using engine::make;
using engine::Ref;
using practice::Deed;
using testing::Contains;
using testing::Not;

namespace {

class WelfareTest : public MainScreenStage {
protected:
    WelfareTest()
    {
        game.server.edit("anna", [](practice::PlayerState& anna) { // gives Anna enough points for the first box
            // The tests that look for "Points today: 38" depend on these deeds and their numbers,
            // so a change here has to be carried over to them.
            note(anna, Deed::Victory, 5);
            note(anna, Deed::Attack, 3);
            note(anna, Deed::Upgrade, 3);
            note(anna, Deed::Research, 2);
        });
        logIn();
    }

    static Player& player() { return *Global::player; }
    Ref<SupportCenterScene> openHub()
    {
        auto hub = engine::createNode<SupportCenterScene>();
        hub->slideIn();
        settle();
        return hub;
    }
    // Adds up the numbers of all belongings whose name starts with "prop ", so a gift is measured
    // by how many items it brings, whichever they are. Energy is not among them, hence the 0 in
    // its row of the table below.
    static std::int64_t countProps()
    {
        std::int64_t count = 0;
        for (const auto& [name, number] : belongingsOf(player()))
            if (name.starts_with("prop "))
                count += number;
        return count;
    }
};

} // namespace

TEST_F(WelfareTest, EverythingIsGivenOnceThoughTheLineIsCutRightAfterTheTap)
{
    const struct {
        RewardTab::Id tab;
        const char* button; // the button's text; null for a button without text
        engine::Point place; // where to tap if the button has no text
        int port;
        std::int64_t props;
    } rewards[] {
        { RewardTab::Login, "Claim", {}, ServerPort::player, 4 },
        { RewardTab::Activation, nullptr, { 168, 684 }, ServerPort::player, 2 },
        { RewardTab::Lotto, "Free", {}, ServerPort::player, 1 },
        { RewardTab::Energy, "Claim", {}, ServerPort::player, 0 },
        { RewardTab::Limited, "Claim", {}, ServerPort::activity, 1 },
    };
    const int energy = player().getEnergy();
    for (const auto& reward : rewards) {
        SCOPED_TRACE(reward.tab);
        Ref<SupportCenterScene> hub = openHub();
        hub->choose(reward.tab);
        settle();
        // The tab must have something to take before the tap, or finding nothing there afterwards
        // would prove nothing.
        ASSERT_TRUE(RewardTab::all[reward.tab].waits());
        const std::int64_t before = countProps();
        loseTheAnswer([&] { reward.button ? tapOn(reward.button) : tap(reward.place); }, reward.port);
        settle();
        choose("Confirm"); // closes the notice that no answer has come
        EXPECT_EQ(countProps() - before, reward.props);
        EXPECT_FALSE(RewardTab::all[reward.tab].waits());
        // Takes this hub off the screen, so that the next round's taps and texts meet only their
        // own.
        hub->removeFromParent();
    }
    // The energy gift adds no props, so it is checked here: the five rewards together raise energy
    // by 5, and a gift given twice would show as more.
    EXPECT_EQ(player().getEnergy(), energy + 5);
    expectSameAfterNewLogin();
}

TEST_F(WelfareTest, MidnightBringsTheNextGiftNewTasksAndClosedBoxes)
{
    Ref<SupportCenterScene> hub = openHub();
    choose("Claim");
    EXPECT_THAT(texts(), Contains("Tomorrow"));
    hub->choose(RewardTab::Activation);
    pass(0.5f);
    EXPECT_THAT(texts(), Contains("Points today: 38"));
    open("ReputationScene"); // opens another screen above the hub

    const int today = player().getDailyAwardDate();
    // Goes one second beyond the activation time. The difference is in seconds and advanceClock
    // takes milliseconds: with 600 seconds left, the clock moves by 601,000. The day is read
    // before this, as the wait below compares with it.
    client::advanceClock((player().getPlayerActivationTime() - client::currentTimeSeconds() + 1) * 1000LL);
    ASSERT_TRUE(runUntil([today] { return player().getDailyAwardDate() == today + 1; }));
    settle();
    EXPECT_THAT(texts(), Contains("Points today: 0"));
    EXPECT_TRUE(RewardTab::all[RewardTab::Login].waits());
    hub->choose(RewardTab::Login);
    pass(0.5f);
    EXPECT_THAT(texts(), Not(Contains("Tomorrow")));
    EXPECT_THAT(texts(), Contains("Claim"));
}

TEST_F(WelfareTest, ATicketDrawsAtOnceAndGemsAfterAQuestion)
{
    game.server.edit("anna", [](practice::PlayerState& anna) {
        // Emptying the stock first makes the numbers exact. The single 6002 is used up by the
        // first draw and leaves the 15 gems alone, so the second draw has to be paid with 10 of
        // them, which leaves 5.
        anna.removeProp(6001, anna.props[6001]);
        anna.removeProp(6002, anna.props[6002]);
        anna.addProp(6002, 1);
        anna.resources[practice::PlayerState::Gems] = 15;
    });
    logInAnew();
    settle();
    openHub()->choose(RewardTab::Lotto);
    settle();
    choose("1"); // taps the button that draws for one golden ticket
    EXPECT_EQ(player().getPropNum(6002), 0);
    EXPECT_EQ(player().getGemNum(), 15);
    closePane();
    choose("10");
    choose("Confirm");
    EXPECT_EQ(player().getGemNum(), 5);
    EXPECT_THAT(texts(), Contains("Small draw: 1 of 10 bought"));
}

TEST_F(WelfareTest, ACodeIsTypedOnceAndItsTabStaysMeanwhile)
{
    Ref<SupportCenterScene> hub = openHub();
    hub->choose(RewardTab::GiftCode);
    settle();
    // Switching the flag off while the page is open must not take the page away, and the second
    // that passes gives an update time to do so. The page goes only when another tab is chosen.
    player().setGiftBagButtonFlag(false);
    pass(1);
    EXPECT_THAT(texts(), Contains("Send code"));
    choose("Send code"); // sends an empty code
    EXPECT_THAT(texts(), Contains(Global::translate("sorry codeid is wrong")));
    hub->choose(RewardTab::Lotto);
    pass(1);
    EXPECT_THAT(texts(), Not(Contains("Send code")));
}

// The hub opens with the page that has something to take, since its tab may lie beyond the menu's edge.
TEST_F(WelfareTest, TheHubOpensWhereSomethingWaits)
{
    // The LL is needed: 30 * 24 * 3600 is 2,592,000 and fits an int, but a thousand times that is
    // more than 32 bits with a sign can hold.
    constexpr std::int64_t month = 30 * 24 * 3600 * 1000LL;
    client::advanceClock(month); // after a month, the first week's gifts are gone and no box is full
    logInAnew();
    settle();
    Ref<SupportCenterScene> hub = openHub();
    choose("Claim"); // takes today's login reward
    hub->removeFromParent();
    // With the first two tabs empty and the lottery waiting, the text "Free" below shows that the
    // hub chose its page by what can be taken.
    ASSERT_FALSE(RewardTab::all[RewardTab::Login].waits() || RewardTab::all[RewardTab::Activation].waits());
    ASSERT_TRUE(RewardTab::all[RewardTab::Lotto].waits());
    open("SupportCenterScene");
    EXPECT_THAT(texts(), Contains("Free"));
}

TEST_F(WelfareTest, TheGiftOfTheFifthDayIsInSight)
{
    // With loginAward at 4, the next gift is the fifth. The test doesn't scroll before it chooses
    // "Claim", so the button has to be within reach as soon as the hub opens.
    game.server.edit("anna", [](practice::PlayerState& anna) { anna.part<practice::WelfareState>().loginAward = 4; });
    logInAnew();
    settle();
    openHub();
    choose("Claim");
    EXPECT_FALSE(RewardTab::all[RewardTab::Login].waits());
}

TEST_F(WelfareTest, WhoTakesTheLastLimitedGiftIsLedToTodaysGiftOrToHisTasks)
{
    for (bool hasGift : { true, false }) {
        SCOPED_TRACE(hasGift);
        game.server.edit("anna", [hasGift](practice::PlayerState& anna) {
            auto& welfare = anna.part<practice::WelfareState>();
            welfare.hasLoginAward = hasGift;
            // This is the only limited gift, and it ends 3600 after the server's clock, so it can
            // still be claimed and its tab is empty afterwards.
            welfare.limited = { { 1, 4001, anna.clock + 3600 } };
        });
        logInAnew();
        open("DailyScene");
        choose("Limited time");
        choose("Claim");
        closePane();
        EXPECT_THAT(texts(), Not(Contains("Limited time")));
        // After the last limited gift the hub shows the login page if today's gift is still there,
        // and otherwise the page with the day's points.
        EXPECT_THAT(texts(), Contains(hasGift ? "Day 1" : "Points today: 38"));
        pressBack();
    }
}

TEST_F(WelfareTest, TheChancesOfTheWheelsAreThoseThatTheServerDrawsBy)
{
    const struct {
        const std::vector<practice::Prize>& prizes;
        std::vector<const char*> keys;
        std::vector<int> sizes; // number of common, rare and precious prizes
    } wheels[] = { { practice::lowPrizes, { "shipping_normal_per_", "shipping_free_per_" }, { 5, 3, 2 } },
        { practice::highPrizes, { "shipping_high_per_" }, { 4, 4, 2 } } };
    for (const auto& wheel : wheels) {
        // One iterator runs on through all kinds, so the prizes must lie in the order common,
        // rare, precious. With sizes 5, 3 and 2, the first kind sums the weights of the first five
        // prizes, and the texts "shipping_normal_per_1" and "shipping_free_per_1" must both end
        // with that sum and a percent sign.
        auto prize = wheel.prizes.begin();
        for (std::size_t kind = 0; kind < wheel.sizes.size(); ++kind) {
            int percent = 0;
            for (int left = wheel.sizes[kind]; left > 0; --left)
                percent += (prize++)->weight;
            for (const char* key : wheel.keys)
                EXPECT_THAT(Global::translate(key + std::to_string(kind + 1)), testing::EndsWith(": " + std::to_string(percent) + "%"));
        }
        // The sizes must cover the list exactly; a prize added without a change to them would
        // otherwise stay out of every sum.
        EXPECT_EQ(prize, wheel.prizes.end());
    }
}
