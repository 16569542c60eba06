/*
 * Follows a guest's port while it is linked to an address, above all when the server's answer is
 * late, lost or never comes. The fixture logs in to a practice server that can be stopped or told
 * to misbehave, and moves the client's clock instead of waiting. Role ids show whether a login has
 * led to the same port. A confirmed link shows in LastLogin; if the outcome is unknown, a notice
 * tells the player where his port may be, and many tests check when this notice comes, returns or
 * stays away.
 */
#include "game/login/AccountHandler.h"
#include "client/ClientHelpers.h"
#include "common/AccountRules.h"
#include "common/ServerPort.h"
#include "engine/file/Settings.h"
#include "engine/touch/KeyDispatcher.h"
#include "engine/touch/TextInput.h"
#include "game/core/PromptManager.h"
#include "game/login/AccountRecords.h"
#include "game/login/LastLogin.h"
#include "game/login/LoginRoad.h"
#include "game/login/Shared.h"
#include "sample/role/Player.h"
#include "scene/login/ChoiceBindTypeBorder.h"
#include "scene/login/OptBindAccountScene.h"
#include "scene/login/RetrievePasswordScene.h"
#include "stage/LoginStage.h"

using engine::make;
using testing::Contains;

namespace {

constexpr const char* address = "anna@harbour.sea";
// In milliseconds, like the client's clock. It has to stay longer than the time that any order may
// wait for its answer, or the tests would look too early.
constexpr int longerThanAnyRequest = 11'000;

class AccountHandlerTest : public LoginStage {
protected:
    AccountHandlerTest()
        : LoginStage({ "MainScene", "CreateRoleScene", "BindRoleBorder", "RealLoginScene" })
    {
    }

    // Returns the role's id; 0 if the login has failed.
    int logIn(const std::string& account = client::Certify::DEFAULT_ID, const std::string& password = {}, std::size_t realm = 0)
    {
        // Cleared first, so that the role of an earlier login can't pass for the result of a
        // failed one.
        Global::player = nullptr;
        LoginTarget target;
        target.server.address = game.server.gameAddress(realm);
        // The realm chooses the address and is also the server's id, so the game can tell the two
        // servers of these tests apart.
        target.server.serverId = std::to_string(realm);
        target.account = account;
        target.password = password;
        LoginRoad::logIn(target);
        nextScreen();
        return Global::player ? Global::player->getId() : 0;
    }
    // Lets so much time pass that each open order runs out of time.
    void waitInVain()
    {
        client::advanceClock(longerThanAnyRequest);
        // The jump of the clock alone does nothing; the game needs some frames to notice that its
        // orders have run out of time.
        int frames = 0;
        runUntil([&] { return ++frames > 10; });
    }
    // Ends the game while an order has no answer. The next login is that of a new start.
    void endGame()
    {
        LoginRoad::returnLoginScene();
        Global::player = nullptr;
        // The order runs out of time after the player has left, so nobody is logged in who could
        // send it again.
        waitInVain();
        opened.clear();
        director.getRunningScene()->removeAllChildren(); // what the login screen has told
    }
    // Lets the server link the guest's port to the address, but its answer gets lost.
    void loseLink()
    {
        hearNews();
        game.server.misbehave(practice::Fault::CutReply, 1, ServerPort::account);
        make<AccountHandler>()->bind(address, "secret");
        // The count falls to 0 when the server has spoilt its answer. The client gets no sign of
        // this, so the server has to be asked.
        ASSERT_TRUE(runUntil([this] { return game.server.countFaultsLeft() == 0; }));
    }
    bool hears(int code)
    {
        return runUntil([&] { return countEvents(code) > 0; });
    }
    // Logs in as somebody who can have a code mailed at once, even if an earlier test has just asked for one.
    void logInForCode()
    {
        client::advanceClock(AccountRules::secondsBetweenCodes * 1000);
        game.server.addAccount(address, "secret");
        logIn(address, "secret");
    }
    void bind()
    {
        make<AccountHandler>()->bind(address, "secret");
        ASSERT_TRUE(hears(AccountHandler::eventBound));
    }
};

} // namespace

TEST_F(AccountHandlerTest, AGuestWhoBindsAnAddressFindsHisRoleOnAnotherDevice)
{
    int role = logIn();
    ASSERT_NE(role, 0);
    bind();
    EXPECT_EQ(LastLogin::get().account, address);
    EXPECT_EQ(AccountRecords::get().front(), address);

    // A guest is known by his device, so from here on only the address and the password can lead
    // to the role.
    Global::OS_UDID = "another device";
    EXPECT_EQ(logIn(address, "secret"), role);
    EXPECT_EQ(logIn(address, "guess"), 0);
}

TEST_F(AccountHandlerTest, AGuestWhoNeverHearsThatHisPortIsLinkedFindsItAtTheNextStart)
{
    const std::string socialAccount = Shared::AUTH_TYPE_FACEBOOK + client::md5("anna");
    // bindSocially() takes no arguments, so the account that it links has to stand in the settings
    // beforehand.
    engine::Settings::instance().setText(Shared::AUTH_LOGIN_ID, std::string("anna") + Shared::AUTH_TYPE + socialAccount);

    const int role = logIn();
    logInAnew([this] {
        game.server.misbehave(practice::Fault::CutReply, 1, ServerPort::account);
        make<AccountHandler>()->bind(address, "secret");
    });
    client::advanceClock(longerThanAnyRequest); // only now, with the player logged in again, his order runs out of time
    ASSERT_TRUE(runUntil([] { return LastLogin::get().account == address; }));
    // The password comes from LastLogin, so this also shows that the right one was remembered with
    // the address.
    EXPECT_EQ(logIn(address, LastLogin::get().password), role);

    // The first guest's port is linked now, so the second half needs another guest, who is had by
    // another device.
    Global::OS_UDID = "another device";
    const int other = logIn();
    // Here the player is back only after his order has run out of time.
    loseTheAnswer([] { make<AccountHandler>()->bindSocially(); }, ServerPort::account);
    ASSERT_TRUE(runUntil([&] { return LastLogin::get().account == socialAccount; }));
    EXPECT_EQ(logIn(socialAccount, LastLogin::get().password), other);
}

TEST_F(AccountHandlerTest, ALinkThatNobodyHasAnsweredStandsUntilTheLineIsBack)
{
    const int role = logIn();
    game.server.stop();
    make<AccountHandler>()->bind(address, "secret");
    waitInVain();
    // The first order is still open, so neither another address nor giving up puts it aside: the
    // message names the first address.
    make<AccountHandler>()->bind("hanna@harbour.sea", "secret");
    make<AccountHandler>()->giveUpBinding();
    EXPECT_TRUE(waitFor(Global::translate("bind_waits", address)));
    // Removes the message, or the next wait for the same text would end at once.
    PromptManager::instance()->clear();
    auto choice = ChoiceBindTypeBorder::create();
    director.getRunningScene()->addChild(choice);
    pass(1);
    tapOn("Facebook"); // refused while another link has no answer yet
    EXPECT_TRUE(waitFor(Global::translate("bind_waits", address)));
    choice->removeFromParent();
    waitInVain();
    game.server.start();
    client::advanceClock(longerThanAnyRequest); // otherwise the game would wait before it connects again
    // Nobody has called bind() again, so the game must have sent the kept order by itself once the
    // line was back.
    ASSERT_TRUE(runUntil([] { return LastLogin::get().account == address; }));
    EXPECT_EQ(logIn(address, LastLogin::get().password), role);
}

TEST_F(AccountHandlerTest, ALinkThatIsAskedForWhileTheServerStartsAnewIsMadeThen)
{
    logIn();
    hearNews();
    client::advanceClock(2000); // a shorter connection would make the game wait before it connects again
    game.server.stop();
    int frames = 0;
    runUntil([&] { return ++frames > 60; }); // the game notices that the line is cut
    // The order is given while there is no line at all, so it has to be kept until the game has
    // connected again.
    make<AccountHandler>()->bind(address, "secret");
    game.server.start();
    client::advanceClock(4000);
    EXPECT_TRUE(runUntil([] { return LastLogin::get().account == address; }));
}

TEST_F(AccountHandlerTest, ALinkOutlivesALineThatIsCutTwice)
{
    const int role = logIn();
    // The first lost answer is that to bind(), the second that to its repetition. The third
    // attempt gets through.
    game.server.misbehave(practice::Fault::CutReply, 2, ServerPort::account);
    logInAnew([] { make<AccountHandler>()->bind(address, "secret"); });
    logInAnew([] { client::advanceClock(longerThanAnyRequest); });
    client::advanceClock(longerThanAnyRequest);
    ASSERT_TRUE(runUntil([] { return LastLogin::get().account == address; }));
    EXPECT_EQ(logIn(address, LastLogin::get().password), role);
}

TEST_F(AccountHandlerTest, WhoIsNeverAnsweredReadsWhereHisPortMayBe)
{
    // As many attempts as the game makes before it gives up. All of them lose their answers, so
    // the player can only be told where his port may be.
    constexpr int tries = 5;
    logIn();
    game.server.misbehave(practice::Fault::CutReply, tries, ServerPort::account);
    logInAnew([] { make<AccountHandler>()->bind(address, "secret"); });
    // Begins at 1, since bind() was the first of the five attempts.
    for (int i = 1; i < tries; ++i)
        logInAnew([] { client::advanceClock(longerThanAnyRequest); });
    client::advanceClock(longerThanAnyRequest);
    EXPECT_TRUE(waitFor(Global::translate("bind_unsure", address)));
    tapOn("Confirm");

    make<AccountHandler>()->bind("hanna@harbour.sea", "secret"); // refused, since he isn't a guest any more
    EXPECT_TRUE(waitFor(Global::translate("bindFail")));
    tapOn("Confirm");
    endGame();
    logIn();
    // The notice outlasts the end of the game and comes back at the next login as a guest.
    EXPECT_TRUE(waitFor(Global::translate("bind_unsure", address)));
}

TEST_F(AccountHandlerTest, WhoGetsAnEmptyPortReadsWhereHisOwnMayBe)
{
    const int role = logIn();
    loseLink();
    game.server.stop(); // ends the player's login
    game.server.start();
    client::advanceClock(5000); // otherwise the game would wait before it connects again
    EXPECT_TRUE(waitFor(Global::translate("bind_unsure", address)));
    // The server did link the port before its answer was lost. So the guest's login no longer
    // leads there, and he gets an empty port with another role.
    EXPECT_NE(Global::player->getId(), role);
}

TEST_F(AccountHandlerTest, WhoEndsTheGameBeforeHisLinkIsAnsweredReadsAtTheNextStartWhatHasBecomeOfIt)
{
    const int role = logIn();
    // The server is down, so this order never arrives. The guest keeps his role and reads that
    // nothing has come of the link.
    game.server.stop();
    make<AccountHandler>()->bind(address, "secret");
    endGame();
    game.server.start();
    EXPECT_EQ(logIn(), role);
    EXPECT_TRUE(waitFor(Global::translate("bind_undone", address)));
    tapOn("Confirm");

    // Now the server carries out the order and just the answer is lost, so the guest's login leads
    // to another role and the notice is a different one.
    loseLink();
    for (int start = 0; start < 2; ++start) { // he may end the game again without an answer to the question
        endGame();
        EXPECT_NE(logIn(), role);
        EXPECT_TRUE(waitFor(Global::translate("bind_unsure", address)));
    }
    pass(1);
    // Going back to the login screen doesn't settle the question, so the notice comes again at the
    // next login. "Cancel" does settle it, as the last login shows.
    tapOn("Back to login");
    EXPECT_EQ(nextScreen(), "R");
    pass(1);
    EXPECT_FALSE(isShown(Global::translate("bind_unsure", address)));
    logIn();
    EXPECT_TRUE(waitFor(Global::translate("bind_unsure", address)));
    pass(1);
    tapOn("Cancel");
    pass(1);
    logIn();
    EXPECT_FALSE(isShown(Global::translate("bind_unsure", address)));
}

TEST_F(AccountHandlerTest, WhoMissesHisPortOnAnotherServerReadsWhereItMayBe)
{
    constexpr std::size_t otherServer = 1;
    // The guest has a port on the other server before he links anything on the first one.
    const int role = logIn(client::Certify::DEFAULT_ID, {}, otherServer);
    logIn();
    loseLink();
    endGame();
    // The link was made on the first server, but it takes the guest's port on the other one along,
    // so the notice has to come here as well.
    EXPECT_NE(logIn(client::Certify::DEFAULT_ID, {}, otherServer), role);
    EXPECT_TRUE(waitFor(Global::translate("bind_unsure", address)));
}

TEST_F(AccountHandlerTest, WhoStaysInOneEmptyPortReadsInAnyOtherWhereHisOwnMayBe)
{
    constexpr std::size_t otherServer = 1;
    const std::string whereabouts = Global::translate("bind_unsure", address);
    const int role = logIn();
    loseLink();
    endGame();
    // The empty port on the other server, which the player accepts with "Cancel". Later logins
    // there have to lead to it without a notice.
    const int settled = logIn(client::Certify::DEFAULT_ID, {}, otherServer);
    ASSERT_TRUE(waitFor(whereabouts));
    pass(1);
    tapOn("Cancel");
    pass(1);
    endGame();
    EXPECT_EQ(logIn(client::Certify::DEFAULT_ID, {}, otherServer), settled);
    LoginRoad::returnLoginScene();
    EXPECT_EQ(nextScreen(), "R");
    EXPECT_FALSE(isShown(whereabouts));

    // "Cancel" counted for the other server only. On the first one the player has not answered
    // yet, so he is told.
    EXPECT_NE(logIn(), role);
    EXPECT_TRUE(waitFor(whereabouts));
    // The address is written with other capitals and still leads to the port. This login also ends
    // the notice.
    EXPECT_EQ(logIn("Anna@Harbour.sea", "secret"), role);
    // Takes the old notice off the screen, so that the check below sees just what the next login
    // shows.
    director.getRunningScene()->removeAllChildren();
    logIn();
    EXPECT_FALSE(isShown(whereabouts)) << "he has found his port";
}

TEST_F(AccountHandlerTest, WhoGivesAnotherAccountUpStillReadsWhereHisPortMayBe)
{
    game.server.addAccount("hanna@harbour.sea", "secret", { "Hanna" });
    logIn();
    loseLink();
    endGame();
    ASSERT_NE(logIn("hanna@harbour.sea", "secret"), 0);
    // Gives up the account that is logged in now, which isn't the one with the lost link. What is
    // remembered about that link has to survive.
    make<AccountHandler>()->clearAccount();
    ASSERT_EQ(nextScreen(), "R(clear_account_success)");
    director.getRunningScene()->removeAllChildren();
    logIn();
    EXPECT_TRUE(waitFor(Global::translate("bind_unsure", address)));
}

TEST_F(AccountHandlerTest, WhoLinksANewPortStillReadsWhereHisFirstOneMayBe)
{
    constexpr std::size_t otherServer = 1;
    const std::string whereabouts = Global::translate("bind_unsure", address);
    logIn();
    loseLink();
    endGame();
    logIn(client::Certify::DEFAULT_ID, {}, otherServer);
    ASSERT_TRUE(waitFor(whereabouts));
    pass(1);
    tapOn("Cancel");
    pass(1);
    // The port that the player has accepted on the other server is linked to a second address.
    // This success must not wipe out the memory of the first link, whose answer never came.
    make<AccountHandler>()->bind("hanna@harbour.sea", "secret");
    ASSERT_TRUE(hears(AccountHandler::eventBound));
    endGame();
    logIn();
    EXPECT_TRUE(waitFor(whereabouts));
}

TEST_F(AccountHandlerTest, WhoseLinkTheServerCannotSaveReadsWhereHisPortMayBe)
{
    logIn();
    // Here the order is refused instead of the line being cut, but the game still treats the link
    // as unsure.
    game.server.misbehave(practice::Fault::Refuse, 1, ServerPort::account);
    make<AccountHandler>()->bind(address, "secret");
    EXPECT_TRUE(waitFor(Global::translate("bind_unsure", address)));
}

TEST_F(AccountHandlerTest, NobodyIsPromisedALinkOnTheLoginScreen)
{
    logIn();
    hearNews();
    game.server.misbehave(practice::Fault::LoseReply, 1, ServerPort::account);
    make<AccountHandler>()->bind(address, "secret");
    // Waits until the server has dealt with the order, so that the player leaves while just the
    // answer is missing.
    ASSERT_TRUE(runUntil([this] { return game.server.countFaultsLeft() == 0; }));
    LoginRoad::returnLoginScene();
    opened.clear();
    waitInVain();
    EXPECT_TRUE(waitFor(Global::translate("bind_unsure", address)));
    // This text would promise that the link is still to come, but on the login screen nobody is
    // logged in for whom it could be sent.
    EXPECT_FALSE(isShown(Global::translate("bind_waits", address)));
}

TEST_F(AccountHandlerTest, WhoMustLogInAnewReadsWhereHisPortMayBe)
{
    const int role = logIn();
    game.server.stop();
    make<AccountHandler>()->bind(address, "secret");
    waitInVain();
    LoginRoad::returnLoginScene();
    EXPECT_TRUE(waitFor(Global::translate("bind_unsure", address)));
    opened.clear();
    game.server.start();
    ASSERT_EQ(logIn(), role);
    // The order has outlived the way back to the login screen: the same guest is logged in again,
    // and the link is made without another bind().
    EXPECT_TRUE(runUntil([] { return LastLogin::get().account == address; }));
}

TEST_F(AccountHandlerTest, NobodyElseIsLinkedInPlaceOfAGuestWhoWasNotAnswered)
{
    const int role = logIn();
    game.server.stop();
    make<AccountHandler>()->bind(address, "secret");
    waitInVain();
    // With another device id, the game logs in another guest when it connects again, while the
    // first one's order is still open.
    Global::OS_UDID = "another device";
    game.server.start();
    client::advanceClock(longerThanAnyRequest); // otherwise the game would wait before it connects again
    ASSERT_TRUE(runUntil([role] { return Global::player->getId() != role; }));
    hearNews();
    // The open order belongs to the first guest. If it were sent now, it would link the wrong port
    // to the address.
    EXPECT_TRUE(LastLogin::get().isGuest());
}

TEST_F(AccountHandlerTest, AnUnlockedAccountMovesToAnotherAddressOnce)
{
    const int role = logIn();
    bind();
    EXPECT_TRUE(Global::player->getShowUnBind());
    make<AccountHandler>()->mailUnlockCode();
    ASSERT_TRUE(hears(AccountHandler::eventUnlockCodeMailed));
    // The code is read from the server's mailbox, so it has to be mailed before. Only after the
    // unlocking does the account take another address.
    make<AccountHandler>()->unlock(game.server.mailedCode(address));
    ASSERT_TRUE(hears(AccountHandler::eventUnlocked));
    make<AccountHandler>()->bind("anna@sea.org", "secret");
    ASSERT_TRUE(runUntil([] { return LastLogin::get().account == "anna@sea.org"; }));
    // The new link uses the permission up; another move would need another code.
    EXPECT_FALSE(Global::player->getIsUnlockAccount());
    EXPECT_EQ(logIn("anna@sea.org", "secret"), role);
}

TEST_F(AccountHandlerTest, SetsAForgottenPasswordWithTheMailedCode)
{
    int role = logIn();
    bind();
    make<AccountHandler>()->mailCode(address);
    ASSERT_TRUE(runUntil([&] { return !game.server.mailedCode(address).empty(); }));
    make<AccountHandler>()->setPassword(address, "stronger", game.server.mailedCode(address));
    pass(0.1f);
    // Tries the login again and again, as the server may take the new password some frames after
    // the order was sent.
    ASSERT_TRUE(runUntil([&] { return logIn(address, "stronger") == role; }));
}

TEST_F(AccountHandlerTest, ACodeThatWasNotMailedCanBeAskedForAgainAtOnce)
{
    logIn();
    bind();
    pass(0.5f);
    tapOn("Confirm");
    RetrievePasswordScene::create()->show(100);
    pass(1);
    tap({ 200, 438 });
    pass(0.5f);
    engine::TextInput::instance().type(address);
    game.server.misbehave(practice::Fault::Refuse, 1);
    tapOn("Send code");
    ASSERT_TRUE(hears(AccountHandler::eventFailed));
    pass(2);
    tapOn("Confirm");
    pass(1);
    // The refused order has mailed nothing, so the code that is found at the end must come from
    // the second request.
    EXPECT_EQ(game.server.mailedCode(address), "");
    // The clock has not been moved past the pause between two codes, so this works only if the
    // failed request didn't start that pause.
    tapOn("Send code");
    EXPECT_TRUE(runUntil([&] { return !game.server.mailedCode(address).empty(); }));
}

TEST_F(AccountHandlerTest, AnswersAboutAForgottenPasswordThatMeanNothingChangeNothing)
{
    logInForCode();
    RetrievePasswordScene::create()->show(100);
    pass(1);
    tap({ 200, 438 });
    pass(0.5f);
    engine::TextInput::instance().type(address);
    const std::vector<std::string> before = texts();
    // These answers go straight to the listeners, without the server, and carry numbers that the
    // panel has no meaning for.
    for (auto [event, answer] : { std::pair(AccountHandler::eventCodeMailed, 2), { AccountHandler::eventPasswordSet, 5 },
             { AccountHandler::eventPasswordSet, -2 } })
        Global::globalListenerList->changeI(nullptr, event, answer);
    EXPECT_EQ(texts(), before);
    tapOn("Send code");
    // The button still has to work, so the answers haven't put the panel into a state in which it
    // waits for something.
    EXPECT_TRUE(runUntil([this] { return !game.server.mailedCode(address).empty(); }));
}

TEST_F(AccountHandlerTest, TheBackKeyAsksForTheCodeThatUnlocksTheAccount)
{
    logInForCode();
    engine::createNode<RetrievePasswordScene>(true)->show(100);
    pass(1);
    director.getKeyDispatcher().back();
    // No address is typed in. The code goes to the address of the account that is logged in, which
    // is why logInForCode() comes first.
    EXPECT_TRUE(runUntil([this] { return !game.server.mailedCode(address).empty(); }));
}

TEST_F(AccountHandlerTest, ChangesTheRememberedPasswordOnlyIfTheServerDoes)
{
    logIn();
    bind();
    make<AccountHandler>()->changePassword("wrong", "stronger");
    ASSERT_TRUE(hears(AccountHandler::eventFailed));
    EXPECT_THAT(texts(), Contains("That account or password is wrong."));
    // The remembered password is used for later logins, so a refused change must leave it as it
    // was.
    EXPECT_EQ(LastLogin::get().password, "secret");
    make<AccountHandler>()->changePassword("secret", "stronger");
    ASSERT_TRUE(hears(AccountHandler::eventPasswordChanged));
    EXPECT_EQ(LastLogin::get().password, "stronger");
}

TEST_F(AccountHandlerTest, ThePanelSaysWhatIsWrong)
{
    logIn();
    auto panel = OptBindAccountScene::create();
    panel->show(100);
    pass(1);
    tapOn("Link");
    pass(0.5f);
    EXPECT_THAT(texts(), Contains("Please enter your account."));
    tapOn("Confirm");
    pass(0.5f);
    // Longer than the 20 characters that a password may have. Both password fields get the same
    // text, so its length is what the panel complains about, not a difference between the two.
    const std::string longerThanAllowed(25, 'x');
    for (const auto& [below, text] :
        { std::pair { -78.f, std::string(address) }, { 32.f, longerThanAllowed }, { 142.f, longerThanAllowed } }) {
        // The offsets are subtracted from the middle of the screen: -78 gives a point with y 78
        // above half the height, 142 one below it.
        tap({ 320, director.getDesignSize().height / 2 - below });
        pass(0.5f);
        engine::TextInput::instance().type(text);
    }
    tapOn("Link");
    pass(0.5f);
    EXPECT_THAT(texts(), Contains("A password has 6 to 20 characters."));
}
