/*
 * Follows logins against a practice server from the chosen target to the screen that opens or the
 * events that are heard. A login ends on the main screen (M), the creation of a role (C), the
 * takeover of a guest's role (B) or the login screen (R, with the reason in brackets). Later tests
 * break the connection, lose replies or restart the server, and check what the player sees and
 * which data outlives the new login. Player, connection and last login are global, so each step
 * builds on the one before it.
 */
#include "game/login/LoginRoad.h"
#include "client/BuiltInPorts.h"
#include "client/TcpConnectProducer.h"
#include "common/ServerPort.h"
#include "dialogs/AnimationLayer.h"
#include "game/core/TempPlayer.h"
#include "game/login/AccountHandler.h"
#include "game/login/AccountRecords.h"
#include "game/login/LastLogin.h"
#include "game/login/LoginHandle.h"
#include "game/login/RoleHandler.h"
#include "game/login/ServerLoginRecord.h"
#include "game/mail/EmailPort.h"
#include "sample/role/Player.h"
#include "stage/LogCapture.h"
#include "stage/LoginStage.h"

using Otherwise = LoginRoad::Otherwise;

namespace {

class LoginRoadTest : public LoginStage {
protected:
    LoginRoadTest()
        : LoginStage({ "MainScene", "CreateRoleScene", "BindRoleBorder", "RealLoginScene" })
    {
    }

    LoginTarget targetOn(std::size_t realm, const std::string& account = "@uid@", const std::string& password = {})
    {
        // Name and id both come from the realm's number: realm 0 is "Server 0" with the id "0".
        // The default account makes the target a guest.
        return { { "Server " + std::to_string(realm), game.server.gameAddress(realm), "area", std::to_string(realm) }, account, password };
    }
    // Logs in, and returns the screen that opens, as `opened` names it.
    std::string follow(const LoginTarget& target, Otherwise otherwise = Otherwise::LoginScreen)
    {
        LoginRoad::logIn(target, otherwise);
        return nextScreen();
    }
    bool waitForEvents(int code, int count)
    {
        // The count runs on through the whole test, so callers pass a total and not the number of
        // further events.
        return runUntil([&] { return countEvents(code) >= count; });
    }
    // Needs a finished login, because the request carries that login's account and sid. It does
    // not wait for the role to exist.
    void createRole(const std::string& name)
    {
        client::IoBuffer request;
        request.writeUtf(LoginHandle::instance().getLoginAccount());
        request.writeUtf(LoginHandle::instance().getLoginSid());
        request.writeUtf(name);
        request.writeShort(1);
        Global::handle->access(Global::connect.get(), 1003, &request, nullptr, 0);
    }

    LogCapture log;
};

} // namespace

TEST_F(LoginRoadTest, AGuestGetsInWithOneTapAndIsRemembered)
{
    EXPECT_EQ(follow(targetOn(0)), "M");
    EXPECT_EQ(countEvents(LoginHandle::eventLoaded), 1);
    EXPECT_FALSE(Global::player->getIsRoleCreated());
    EXPECT_EQ(LastLogin::get().server.name, "Server 0");
    EXPECT_TRUE(LastLogin::get().isGuest());
    EXPECT_EQ(ServerLoginRecord::instance().getUserData("@uid@").size(), 1u);
    // A guest leaves a server record under "@uid@" but no entry in the list of accounts.
    EXPECT_TRUE(AccountRecords::get().empty());
    EXPECT_EQ(log.count("the-device") + log.count(LoginHandle::instance().getLoginSid()), 0);
}

TEST_F(LoginRoadTest, WhoHasNoRoleCreatesOneAndThenGetsIn)
{
    // The empty list gives the account no role, which is why the login ends on C. Accounts added
    // without this argument reach M in the tests below.
    game.server.addAccount("ann", "secret", {});
    EXPECT_EQ(follow(targetOn(0, "ann", "secret")), "C");
    createRole("Admiral Ann");
    LoginRoad::logInAgain(); // requests keep their order, so the server knows the role by then
    EXPECT_EQ(nextScreen(), "M");
    EXPECT_EQ(AccountRecords::get(), std::vector<std::string> { "ann" });
    EXPECT_EQ(log.count("secret"), 0);
}

TEST_F(LoginRoadTest, AnAccountMayTakeOverTheGuestsRole)
{
    ASSERT_EQ(follow(targetOn(0)), "M");
    createRole("Guest Gus");
    game.server.addAccount("ann", "secret", {});
    // Ann has no role here either, but the guest who played before her has one, so she gets B
    // where the previous test got C.
    EXPECT_EQ(follow(targetOn(0, "ann", "secret")), "B");
    EXPECT_EQ(LastLogin::get().account, "ann"); // the account that may take over the guest's role
}

TEST_F(LoginRoadTest, AFailedLoginLeadsWhereItShould)
{
    ASSERT_EQ(follow(targetOn(0)), "M");
    LoginTarget wrong = targetOn(1, "ann", "guess");
    EXPECT_EQ(follow(wrong), "R(account_or_password_wrong)");

    ASSERT_EQ(follow(targetOn(0)), "M");
    LoginRoad::logIn(wrong, Otherwise::FormerServer);
    EXPECT_TRUE(waitFor(Global::translate("account_or_password_wrong")));
    // Two guest logins have loaded before this, so the third event belongs to the return to Server
    // 0.
    EXPECT_TRUE(waitForEvents(LoginHandle::eventLoaded, 3)); // the player is back on his former server
    EXPECT_EQ(opened, "");
    EXPECT_EQ(LastLogin::get().server.serverId, "0");

    // The login succeeds, but the server refuses to send the player's data. That leads to the login screen.
    LoginRoad::logIn(targetOn(1), Otherwise::FormerServer);
    // The refusals must wait until the login has its sid. If the login itself failed, the game
    // would go back to the former server, as it did above.
    runUntil([] { return !LoginHandle::instance().getLoginSid().empty(); });
    game.server.misbehave(practice::Fault::Refuse, 9);
    EXPECT_EQ(nextScreen(), "R(connect server error)");
}

TEST_F(LoginRoadTest, ASecondLoginTakesThePlaceOfOneThatIsUnderWay)
{
    game.server.addAccount("ann", "secret");
    LoginRoad::logIn(targetOn(0));
    EXPECT_EQ(follow(targetOn(0, "ann", "secret")), "M");
    EXPECT_EQ(LoginHandle::instance().getLoginAccount(), "ann");
    pass(1);
    EXPECT_EQ(opened, "");
    // One event for two logins shows that the guest's login was given up before it loaded
    // anything.
    EXPECT_EQ(countEvents(LoginHandle::eventLoaded), 1);
}

TEST_F(LoginRoadTest, TheGameLogsInAgainWhenTheConnectionComesBack)
{
    ASSERT_EQ(follow(targetOn(0)), "M");
    pass(1); // a connection that ends within a second counts as a failed attempt
    game.server.dropConnections();
    EXPECT_TRUE(waitForEvents(LoginHandle::eventLoaded, 2));
    EXPECT_EQ(countEvents(LoginHandle::eventLoggedInAgain), 1);

    pass(1);
    game.server.stop(); // the server forgets every login
    game.server.start();
    EXPECT_TRUE(waitForEvents(LoginHandle::eventLoaded, 3));
    // The dropped connection raised both counts, to 2 and 1. After the restart only the loaded
    // count has risen, to 3.
    EXPECT_EQ(countEvents(LoginHandle::eventLoggedInAgain), 1);
    EXPECT_FALSE(AnimationLayer::instance()->isVisible());
    EXPECT_EQ(opened, ""); // the player stays where he is
}

TEST_F(LoginRoadTest, WhoComesBackAsAnotherRoleBeginsAnew)
{
    game.server.addAccount("ann", "secret", { "Ann", "Bess" });
    ASSERT_EQ(follow(targetOn(0, "ann", "secret")), "M");
    ASSERT_EQ(Global::player->getName(), "Bess");
    auto report = engine::make<Email>();
    report->setFightReportType(Email::Scout);
    EmailPort::reportEmailArray = { report };
    // The server makes the switch to Ann, but the game does not hear of it and still plays Bess.
    // The next login finds another role than before, so the main screen opens anew and the reports
    // are emptied.
    loseTheAnswer([] { engine::make<RoleHandler>()->switchTo(Global::playersInfo[0]->playerId); }, ServerPort::player);
    EXPECT_EQ(nextScreen(), "M");
    EXPECT_EQ(Global::player->getName(), "Ann");
    EXPECT_TRUE(EmailPort::reportEmailArray.empty());
}

TEST_F(LoginRoadTest, AFreshLoginOfTheSamePlayerKeepsWhatOnlyTheDeviceKnows)
{
    ASSERT_EQ(follow(targetOn(0)), "M");
    auto report = engine::make<Email>();
    report->setFightReportType(Email::Scout);
    EmailPort::reportEmailArray = { report };
    LoginHandle::instance().login(); // as the game does when the workshop's tutorial ends
    EXPECT_TRUE(waitForEvents(LoginHandle::eventLoaded, 2));
    // The same player has come back, so the report stays, where the change from Bess to Ann in the
    // previous test emptied the array.
    EXPECT_EQ(EmailPort::reportEmailArray.size(), 1u);
}

TEST_F(LoginRoadTest, WhoIsShownOutByAnotherDeviceIsToldWhereverHeIs)
{
    game.server.addAccount("ann", "secret", {});
    for (const LoginTarget& target : { targetOn(0), targetOn(0, "ann", "secret") }) {
        follow(target); // the guest gets to the main screen, Ann to the creation of a role
        engine::String who("Device 7");
        // The collision is announced straight to the game's listeners, so no second login on the
        // server is needed.
        Global::globalListenerList->changeO(nullptr, client::LoginCollisionPort::eventCollision, &who);
        EXPECT_EQ(nextScreen(), "R");
        EXPECT_TRUE(waitFor(Global::translate("idCollision", "Device 7")));
        EXPECT_FALSE(Global::connect);
        // A message left open would satisfy the second round's wait for the same text before the
        // game had shown it again.
        tapOn("Confirm");
        pass(1);
    }
}

TEST_F(LoginRoadTest, OnlyWhoGaveAnOrderHearsThatNobodyHasAnswered)
{
    game.server.addAccount("ann", "secret");
    for (bool isSame : { false, true }) {
        ASSERT_EQ(follow(targetOn(0)), "M");
        game.server.misbehave(practice::Fault::LoseReply, 1, ServerPort::account);
        engine::make<AccountHandler>()->changePassword("old", "new");
        // The fault has to be used up before the new login starts. Only then is it certain that
        // the lost reply was the one to the password order.
        ASSERT_TRUE(runUntil([this] { return game.server.countFaultsLeft() == 0; }));
        LoginRoad::logIn(isSame ? targetOn(0) : targetOn(0, "ann", "secret"));
        pass(11);
        ASSERT_EQ(nextScreen(), "M");
        // `isSame` serves as the expected number: 1 when the guest himself comes back, 0 when Ann
        // logs in after him.
        EXPECT_EQ(std::ranges::count(texts(), Global::translate(OrderSender::unanswered)), isSame);
    }
}

TEST_F(LoginRoadTest, NobodyHearsNoticesOfTheTimeBeforeHisLogin)
{
    ASSERT_EQ(follow(targetOn(0)), "M");
    for (const char* whose : { "another player's", "his own, which an order without an answer may have made untrue" }) {
        SCOPED_TRACE(whose);
        const auto dropped = std::ranges::find(log.lines, "all notices dropped");
        ASSERT_NE(dropped, log.lines.end());
        auto isNotice = [](const std::string& line) { return line.starts_with("notice "); };
        EXPECT_GT(std::count_if(dropped, log.lines.end(), isNotice), 0) << "his own come afterwards";
        // Without this the search in the second round would find the first login's line again.
        log.lines.clear();
        logInAnew();
    }
}

TEST_F(LoginRoadTest, WhoseAccountIsGoneMeanwhileIsSentToTheLogin)
{
    game.server.addAccount("ann", "secret");
    ASSERT_EQ(follow(targetOn(0, "ann", "secret")), "M");
    // This changes what the device remembers, not the account on the server. The login after the
    // restart therefore offers a wrong password and is turned away.
    LastLogin::setAccount("ann", "changed elsewhere");
    pass(1);
    game.server.stop();
    game.server.start();
    EXPECT_EQ(nextScreen(), "R(account_or_password_wrong)");
    EXPECT_FALSE(Global::connect);
}
