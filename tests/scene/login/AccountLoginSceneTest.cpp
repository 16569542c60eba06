/*
 * Tests the account panel over the login screen: its list of earlier accounts, the server it names
 * and how long it keeps what was typed. The constructor brings up the login screen, openPanel
 * opens the panel by a tap on "Guest", and touch taps a fixed place and lets a second pass. The
 * panel counts as open while its title is among the shown texts.
 */
#include "dialogs/OnTop.h"
#include "engine/touch/TextInput.h"
#include "game/core/Openable.h"
#include "game/login/AccountRecords.h"
#include "game/login/LoginRoad.h"
#include "scene/login/RealLoginScene.h"
#include "stage/LoginStage.h"

using testing::AllOf;
using testing::Contains;
using testing::Not;

namespace {

class AccountLoginSceneTest : public LoginStage {
protected:
    // The screens named here stay shut, so a touch on serverButton leaves the panel in front.
    AccountLoginSceneTest()
        : LoginStage({ "MainScene", "ServerList" })
    {
        openScreen("RealLoginScene");
        EXPECT_TRUE(waitFor("Dawn Harbour"));
    }

    void openPanel()
    {
        pass(1);
        tapOn("Guest");
        pass(1);
        ASSERT_THAT(texts(), Contains(title));
    }
    void touch(engine::Point place)
    {
        tap(place);
        pass(1);
    }

    const std::string title = Global::translate("idLoginTitle");
    const engine::Point serverButton { 320, 697 };
    const engine::Point accountBox { 200, 572 };
    const engine::Point arrow { 524, 572 };
    const engine::Point closeButton { 562, 772 };
    const engine::Point nothing { 320, 820 };
};

} // namespace

TEST_F(AccountLoginSceneTest, ATouchBesideTheEarlierAccountsClosesThem)
{
    AccountRecords::put("ann");
    AccountRecords::put("bob");
    openPanel();
    touch(arrow);
    EXPECT_THAT(texts(), AllOf(Contains("ann"), Contains("bob")));
    touch(nothing);
    EXPECT_THAT(texts(), AllOf(Not(Contains("ann")), Contains(title)));
    touch(arrow);
    tapOn("ann");
    // The box now holds "ann", so the list has only "bob" left to offer.
    touch(arrow);
    EXPECT_THAT(texts(), Contains("bob"));
    touch(nothing);
    touch(closeButton);
    EXPECT_THAT(texts(), Not(Contains(title)));
}

TEST_F(AccountLoginSceneTest, ANewDeviceHasNoListOfAccounts)
{
    openPanel();
    // With no records there is nothing to unfold, and the arrow must not leave anything behind
    // that keeps closeButton from working.
    touch(arrow);
    touch(closeButton);
    EXPECT_THAT(texts(), Not(Contains(title)));
}

TEST_F(AccountLoginSceneTest, ShowsTheServerThatIsPickedMeanwhile)
{
    openPanel();
    touch(serverButton); // its list is closed for this test
    auto* login = onStage<RealLoginScene>();
    ServerEntry other = login->getServerInfo();
    other.name = "Coral Bay";
    login->setServerInfo(other);
    pass(1);
    EXPECT_THAT(texts(), AllOf(Contains(title), Contains("Coral Bay").Times(2))); // on the panel and behind it
}

// The next person at this device must not get in with what another one has typed.
TEST_F(AccountLoginSceneTest, WhatWasTypedIsGoneWithTheLoginScreen)
{
    AccountRecords::put("ann");
    AccountRecords::put("bob");
    // Closes the list first and then the panel, so openPanel has to come before each call. "ann"
    // is missing while she stands in the box, even after the panel was closed and opened again;
    // once the login screen is left, the box has lost her and the list offers her.
    auto isOffered = [&] { // the account that stands in the box isn't offered
        touch(arrow);
        bool isThere = testing::Matches(Contains("ann"))(texts());
        touch(nothing);
        touch(closeButton);
        return isThere;
    };
    openPanel();
    touch(accountBox);
    engine::TextInput::instance().type("ann");
    EXPECT_FALSE(isOffered());
    openPanel();
    EXPECT_FALSE(isOffered());
    openPanel();
    LoginRoad::returnLoginScene();
    openPanel();
    EXPECT_TRUE(isOffered());
}
