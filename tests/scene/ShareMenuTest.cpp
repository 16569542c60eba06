/*
 * Drives the share menu with taps and reads the shown texts: how the menu opens and closes, how a
 * friend is chosen and how long a kind of thing must wait until it can be shared again. The
 * fixture puts a button into the running scene, since the menu opens from a node, and the tests
 * either tap it or call open() with a kind and a thing. The waiting times are asked from
 * ShareHandler, which counts them for each kind by itself.
 */
#include "scene/ShareMenu.h"
#include "client/IoBuffer.h"
#include "dialogs/OnTop.h"
#include "engine/base/Values.h"
#include "engine/widget/Menu.h"
#include "game/core/Openable.h"
#include "game/spy/spyFightManager.h"
#include "sample/role/FriendInfo.h"
#include "scene/SlidingScreen.h"
#include "stage/PlayerStage.h"

using engine::make;
using engine::Ref;
using testing::Contains;

namespace {

constexpr int bulldog = 10001;

class ShareMenuTest : public PlayerStage {
protected:
    ShareMenuTest()
    {
        m_button->setHandler([this](engine::Object*) { open(); });
        m_button->setContentSize(60, 60);
        m_button->setPosition(320, 400);
        auto menu = engine::Menu::createWithItem(m_button);
        menu->setPosition(0, 0);
        director.getRunningScene()->addChild(menu);
        waitForNextShare(); // an earlier test may just have shared something
    }
    void waitForNextShare()
    {
        constexpr int steps = 3; // each step is shorter than the silence that cuts a connection
        for (int step = 0; step < steps; ++step) {
            // The cast makes this a division of floats. With whole numbers, 10 seconds in 3 steps
            // would pass only 9, and the wait would end too early.
            pass(static_cast<float>(ShareHandler::secondsBetween) / steps);
            hearNews();
        }
    }
    void open(ShareMenu::Kind kind = ShareMenu::Ship, const Ref<engine::Object>& thing = make<engine::Integer>(bulldog))
    {
        ShareMenu::open(*m_button, kind, thing);
    }

private:
    Ref<engine::MenuItem> m_button = engine::MenuItem::create();
};

} // namespace

TEST_F(ShareMenuTest, ADoubleTapLeavesItOpenAndATapBesideItClosesIt)
{
    constexpr engine::Point button { 320, 380 }, beside { 100, 600 };
    tap(button);
    // The second tap comes while the menu from the first one is still new; it must neither close
    // it nor reach the button to any visible effect.
    pass(0.1f);
    tap(button);
    EXPECT_THAT(texts(), Contains("Friend"));
    pass(1);
    tap(beside);
    EXPECT_THAT(texts(), testing::Not(Contains("Friend")));
}

TEST_F(ShareMenuTest, ItClosesWithTheScreenBelow)
{
    openScreen("FleetEquipmentScene");
    open();
    pass(1);
    ASSERT_THAT(texts(), Contains("Friend"));
    onStage<SlidingScreen>()->close();
    pass(1);
    EXPECT_THAT(texts(), testing::Not(Contains("Friend")));
}

TEST_F(ShareMenuTest, FriendsAreChosenAndEachKindWaitsForItself)
{
    open();
    choose("Alliance"); // shares nothing, since the player has no alliance
    // A share that fails must not start the waiting time, or the friend below couldn't be told.
    EXPECT_EQ(ShareHandler::secondsLeft(ShareHandler::Ship), 0);
    tapOn("Friend");
    EXPECT_TRUE(waitFor(Global::translate("social_friend_list_null")));
    pass(3);

    player().getFriendList().push_back(make<FriendInfo>(7, "Bob", 50001, 51001, false, false));
    choose("Friend");
    choose("Show");
    EXPECT_THAT(texts(), Contains(Global::translate("Fight_Report_whisper_not_online")));
    choose("Confirm");
    EXPECT_GT(ShareHandler::secondsLeft(ShareHandler::Ship), 0);
    EXPECT_EQ(ShareHandler::secondsLeft(ShareHandler::Equipment), 0);
    tapOn("Show");
    // The number is read once, before the waiting starts, so the text must name the seconds that
    // were left right after the tap.
    EXPECT_TRUE(waitFor(Global::translate("share_ship_tip", ShareHandler::secondsLeft(ShareHandler::Ship))));
    waitForNextShare();
    choose("Show");
    EXPECT_THAT(texts(), Contains(Global::translate("Fight_Report_whisper_not_online")));
}

TEST_F(ShareMenuTest, ASpysReportGoesToEachFriendAtOnce)
{
    player().getFriendList().push_back(make<FriendInfo>(7, "Bob", 50001, 51001, false, false));
    client::IoBuffer head;
    // One byte, the type of the report, is all that this head holds.
    head.writeByte(spyFightReportInfo::Attack);
    auto duel = make<spyFightManager>();
    duel->bytesReadSpyBattleData(&head);
    open(ShareMenu::SpyReport, duel);
    choose("Friend");
    // No waitForNextShare() stands between the two rounds: if a report started a waiting time, the
    // second one would be held up.
    for (int friends = 2; friends > 0; --friends) {
        ASSERT_TRUE(waitForButton("Show"));
        tapOn("Show");
        EXPECT_TRUE(waitFor(Global::translate("Fight_Report_whisper_not_online")));
        pass(3);
    }
    EXPECT_EQ(ShareHandler::secondsLeft(ShareHandler::Report), 0);
}
