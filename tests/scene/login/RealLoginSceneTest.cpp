/*
 * Tests the login screen in good and bad conditions: new guests, refused accounts, moved or silent
 * servers, an old version and a game centre that refuses requests. The practice server is told
 * which faults to make or is stopped, the player's taps follow, and nextScreen tells whether he
 * got in. What a test needs from earlier visits, such as the last account, the last server or the
 * agreement to the terms, is put into LastLogin and Settings before the login. Texts are often
 * awaited rather than expected at once, because answers come over the network.
 */
#include "scene/login/RealLoginScene.h"
#include "client/ClientHelpers.h"
#include "client/TcpConnectProducer.h"
#include "common/ServerPort.h"
#include "dialogs/AnimationLayer.h"
#include "engine/file/Settings.h"
#include "game/arena/ArenaHandler.h"
#include "game/core/OSUidKit.h"
#include "game/login/AccountHandler.h"
#include "game/login/LastLogin.h"
#include "game/login/LoginHandle.h"
#include "game/login/LoginRoad.h"
#include "sample/role/Player.h"
#include "stage/LoginStage.h"

using engine::make;
using engine::Settings;
using testing::AllOf;
using testing::Contains;

namespace {

class RealLoginSceneTest : public LoginStage {
protected:
    // The screens named here aren't really shown; the tests only see that they were asked for.
    RealLoginSceneTest()
        : LoginStage({ "MainScene", "ServerList", "AccountLoginScene" })
    {
        // Each test starts without the connection of the one before.
        Global::connect = nullptr;
    }

    void openLogin()
    {
        openScreen("RealLoginScene");
        pass(1);
    }
    // Logs in, and agrees to the terms.
    void logIn(const std::string& button = "Set sail")
    {
        // The terms come up only after the first tap, so this order is fixed. A player who has
        // agreed before doesn't see them and must tap the button alone.
        tapOn(button);
        pass(0.5f);
        tapOn("Agree");
        pass(0.5f);
    }
};

} // namespace

TEST_F(RealLoginSceneTest, ANewPlayerGetsInWithOneTapAndComesBackToHisServer)
{
    openLogin();
    ASSERT_TRUE(waitFor("Dawn Harbour"));
    EXPECT_THAT(texts(), Contains("Guest"));
    logIn();
    ASSERT_EQ(nextScreen(), "M");

    LoginRoad::returnLoginScene();
    pass(1);
    EXPECT_THAT(texts(), AllOf(Contains("Dawn Harbour"), Contains("Guest")));
    tapOn("Set sail");
    EXPECT_EQ(nextScreen(), "M"); // the terms aren't shown again, since the player has agreed
}

TEST_F(RealLoginSceneTest, WhoIsLoggedOutBeforeAnAnswerComesLogsInAgainAtOnce)
{
    openLogin();
    ASSERT_TRUE(waitFor("Dawn Harbour"));
    logIn();
    ASSERT_EQ(nextScreen(), "M");
    hearNews();
    // Both requests to the arena lose their answers, and the count of 0 below shows that both have
    // reached the server. They are still open when the player logs out; they must neither hold up
    // the new login nor show a notice when they run out of time.
    game.server.misbehave(practice::Fault::LoseReply, 2, ServerPort::arena);
    make<ArenaHandler>()->getPlayerChallengeInfo();
    make<ArenaHandler>()->getChallengeAward();
    ASSERT_TRUE(runUntil([this] { return game.server.countFaultsLeft() == 0; }));

    LoginRoad::returnLoginScene();
    pass(1);
    tapOn("Set sail");
    EXPECT_EQ(nextScreen(), "M");
    client::advanceClock(11'000); // by now, both have run out of time
    pass(1);
    for (const char* notice : { client::ServerException::timeOut, OrderSender::unanswered })
        EXPECT_FALSE(isShown(Global::translate(notice))) << notice;
}

TEST_F(RealLoginSceneTest, TheTermsAreAskedForUntilThePlayerAgrees)
{
    openLogin();
    ASSERT_TRUE(waitFor("Dawn Harbour"));
    for (const char* answer : { "Disagree", "Agree" }) {
        // Nothing may be open at the start of either round. In the second, this proves that
        // "Disagree" has let nobody in.
        EXPECT_EQ(opened, "");
        for (const char* button : { "Set sail", "Read", answer }) {
            tapOn(button);
            pass(0.5f);
        }
    }
    EXPECT_EQ(nextScreen(), "M");
}

TEST_F(RealLoginSceneTest, ARefusedAccountIsNotTriedAgain)
{
    openLogin();
    ASSERT_TRUE(waitFor("Dawn Harbour"));
    auto account = make<engine::String>("ann");
    auto password = make<engine::String>("guess");
    // Stands for terms that the player has already agreed to, so a tap on "Set sail" logs in
    // directly. Other tests below do the same.
    Settings::instance().setText("PROTOCOL_KEY", Global::UserProtorcolVersion);
    // Sends the event with an account and a password directly, without opening the account panel.
    // The server knows no "ann", so it refuses.
    Global::globalListenerList->changeOO(nullptr, RealLoginScene::eventLogin, account, password);
    ASSERT_TRUE(waitFor(Global::translate("account_or_password_wrong")));
    pass(1);
    tapOn("Confirm");
    pass(1);
    tapOn("Set sail");
    EXPECT_EQ(nextScreen(), "M"); // the player goes on as a guest
}

TEST_F(RealLoginSceneTest, GoesOnWithTheNewPasswordOfItsAccount)
{
    constexpr const char* address = "ann@harbour.sea";
    Settings::instance().setText("PROTOCOL_KEY", Global::UserProtorcolVersion);
    game.server.addAccount(address, "forgotten", { "Ann" });
    // The remembered password is wrong on purpose. The login can work only if setPassword also
    // replaces it in LastLogin, which the test waits for before it taps.
    LastLogin::setAccount(address, "guess");
    openLogin();
    ASSERT_TRUE(waitFor("Dawn Harbour"));
    make<AccountHandler>()->mailCode(address);
    ASSERT_TRUE(runUntil([&] { return !game.server.mailedCode(address).empty(); }));
    make<AccountHandler>()->setPassword(address, "stronger", game.server.mailedCode(address));
    ASSERT_TRUE(runUntil([] { return LastLogin::get().password == "stronger"; }));
    tapOn("Set sail");
    EXPECT_EQ(nextScreen(), "M");
    EXPECT_EQ(Global::player->getName(), "Ann");
}

TEST_F(RealLoginSceneTest, WhoseAccountIsGoneAfterAMoveWithoutAnAnswerReadsWhereHisPortMayBe)
{
    constexpr const char* address = "ann@harbour.sea";
    const std::string whereabouts = Global::translate("bind_unsure", "ann@sea.org");
    Settings::instance().setText("PROTOCOL_KEY", Global::UserProtorcolVersion);
    game.server.addAccount(address, "secret", { "Ann" });
    LastLogin::setAccount(address, "secret");
    openLogin();
    ASSERT_TRUE(waitFor("Dawn Harbour"));
    tapOn("Set sail");
    ASSERT_EQ(nextScreen(), "M");
    // The account is unlocked with a mailed code before bind is called, and the test waits until
    // the player counts as unlocked.
    make<AccountHandler>()->mailUnlockCode();
    ASSERT_TRUE(runUntil([&] { return !game.server.mailedCode(address).empty(); }));
    make<AccountHandler>()->unlock(game.server.mailedCode(address));
    ASSERT_TRUE(runUntil([] { return Global::player->getIsUnlockAccount(); }));
    hearNews();
    // The server carries out the move to the new address, but its reply is cut off, so the game
    // can't know whether it happened. It has to tell the player about both possibilities.
    game.server.misbehave(practice::Fault::CutReply, 1, ServerPort::account);
    make<AccountHandler>()->bind("ann@sea.org", "secret");
    ASSERT_TRUE(runUntil([this] { return game.server.countFaultsLeft() == 0; }));

    LoginRoad::returnLoginScene();
    ASSERT_TRUE(waitFor(whereabouts));
    // The notice must not come back when the order that got no answer runs out of time after it
    // was closed.
    client::advanceClock(11'000); // the order runs out of time
    pass(1);
    tapOn("Confirm");
    pass(1);
    EXPECT_FALSE(isShown(whereabouts));
    // Written with capitals, unlike the address that was moved. The login is refused, and the hint
    // about the new address has to appear all the same.
    auto typed = make<engine::String>("Ann@Harbour.sea");
    auto password = make<engine::String>("secret");
    Global::globalListenerList->changeOO(nullptr, RealLoginScene::eventLogin, typed, password);
    EXPECT_TRUE(waitFor(Global::translate("account_or_password_wrong")));
    EXPECT_TRUE(isShown(whereabouts));
}

TEST_F(RealLoginSceneTest, TellsInWordsWhatAServerRefusesWithoutAny)
{
    const std::string words = Global::translate("not_now");
    openLogin();
    // Neither an empty reason nor an unknown one has words of its own, so both must end in the
    // general text. The same goes for a reason given to returnLoginScene below.
    for (const char* reason : { "", "a_reason_of_another_server" }) {
        auto refusal = make<client::ServerException>(reason);
        Global::globalListenerList->changeO(nullptr, LoginHandle::eventFailed, refusal);
        ASSERT_TRUE(waitFor(words));
        pass(1);
        tapOn("Confirm");
        pass(1);
    }
    LoginRoad::returnLoginScene("a_reason_of_another_server");
    EXPECT_TRUE(waitFor(words));
    EXPECT_TRUE(waitFor("Dawn Harbour")); // otherwise the answer about the best server could reach the next test
}

TEST_F(RealLoginSceneTest, FindsAServerThatHasMoved)
{
    Settings::instance().setText("PROTOCOL_KEY", Global::UserProtorcolVersion);
    // Nobody answers at the remembered address. After the wait, the game must have found the right
    // server by itself and remembered it in place of the old one.
    LastLogin::set({ { "Old pier", "tcp://127.0.0.1:1", "atlantic", "1" } });
    // A version wanted by some other server must not keep the player out of this one.
    Global::serverVersion = Global::Version + 1; // what another server has wanted
    openLogin();
    tapOn("Set sail");
    pass(11);
    EXPECT_EQ(nextScreen(), "M");
    EXPECT_EQ(LastLogin::get().server.name, "Dawn Harbour");
}

TEST_F(RealLoginSceneTest, TellsWhereNobodyAnswersAndLetsThePlayerInLater)
{
    Settings::instance().setText("PROTOCOL_KEY", Global::UserProtorcolVersion);
    openLogin();
    ASSERT_TRUE(waitFor("Dawn Harbour"));
    game.server.stop();
    tapOn("Set sail");
    // Long enough for the login to run out of time, which the notice then tells.
    pass(11);
    ASSERT_TRUE(waitFor(Global::translate("login_time_out")));
    game.server.start();
    pass(5);
    tapOn("Confirm");
    pass(1);
    // The same screen must be able to log in again, without being opened anew.
    tapOn("Set sail");
    EXPECT_EQ(nextScreen(), "M");
}

TEST_F(RealLoginSceneTest, ADeviceWithoutAnIdGetsOneBeforeItLogsIn)
{
    client::OSUidKit::instance().setKeyUrl(game.server.centreAddress());
    client::OSUidKit::instance().setPostData("port=2&type=4");
    Settings::instance().setText("PROTOCOL_KEY", Global::UserProtorcolVersion);
    // Without an id, the game has to ask for one. The first request is refused, so the id must be
    // fetched on the way in.
    Global::OS_UDID.clear();
    game.server.misbehaveOverHttp(practice::Fault::Refuse, 3); // the requests for the support addresses, the best server and the id
    openLogin();
    ASSERT_TRUE(waitFor("Choose a server"));
    // waits until the other requests have been answered, too
    ASSERT_TRUE(runUntil([] { return !AnimationLayer::instance()->isVisible(); }));
    tap({ 552, 352 }); // the arrows beside the name of the server
    ASSERT_TRUE(waitFor("Dawn Harbour"));
    // Still empty here, which shows that the tap below brings the id and not something before it.
    EXPECT_EQ(Global::OS_UDID, "");
    tapOn("Set sail");
    EXPECT_EQ(nextScreen(), "M");
    EXPECT_NE(Global::OS_UDID, "");
}

TEST_F(RealLoginSceneTest, AnOldGameMustBeUpdated)
{
    Settings::instance().setText("PROTOCOL_KEY", Global::UserProtorcolVersion);
    LastLogin::set({ { "Dawn Harbour", game.server.gameAddress(), "atlantic", "1" } });
    game.server.setWantedVersion(static_cast<float>(Global::Version) + 1, "https://store.example");
    openScreen("RealLoginScene");
    // So short a time that the tap comes before the server's answer about the version. The login
    // must then be stopped when the answer arrives.
    Stage::pass(0.05f);
    tapOn("Set sail"); // before the server could tell which version it wants
    ASSERT_TRUE(waitFor(Global::translate("updateClient")));
    settle(3);
    EXPECT_EQ(opened, "");
    // Set back to 0 so that the wait below can see the new answer. Asking again must not put a
    // second notice over the first, hence the count of 1.
    Global::serverVersion = 0;
    Global::connect->retry();
    ASSERT_TRUE(runUntil([] { return Global::serverVersion > 0; })); // each connection asks for the version
    EXPECT_EQ(std::ranges::count(texts(), Global::translate("updateClient")), 1);
}

TEST_F(RealLoginSceneTest, WithoutTheGameCentreThePlayerChoosesOrTriesAgain)
{
    // With both requests refused, no server is suggested. The player can still open the list by
    // tapping the text, or ask again with the arrows, which succeeds because both faults are used
    // up.
    game.server.misbehaveOverHttp(practice::Fault::Refuse, 2); // the requests for the support addresses and for the best server
    openLogin();
    ASSERT_TRUE(waitFor("Choose a server"));
    tapOn("Choose a server");
    EXPECT_EQ(nextScreen(), "S");
    tap({ 552, 352 }); // the arrows beside the name of the server
    EXPECT_TRUE(waitFor("Dawn Harbour"));
}
