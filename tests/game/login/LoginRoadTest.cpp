#include "game/login/LoginRoad.h"
#include "classLoad/ClassLoader.h"
#include "client/TcpConnectProducer.h"
#include "engine/file/Settings.h"
#include "game/core/Openable.h"
#include "game/login/AccountRecords.h"
#include "game/login/LastLogin.h"
#include "game/login/LoginHandle.h"
#include "game/login/ServerLoginRecord.h"
#include "sample/role/Player.h"
#include "scene/AnimationLayer.h"
#include "stage/Assets.h"
#include "stage/GameStage.h"
#include "stage/LogCapture.h"
#include "stage/OnlineGame.h"
#include "stage/TemporaryFolder.h"

using engine::Settings;
using Otherwise = LoginRoad::Otherwise;

namespace {

// Stand where the game's own screens open.
std::string opened;
template <char name> struct Door : engine::Object, Openable {
    void open(engine::Object* parameter) override
    {
        opened += name;
        if (auto* reason = engine::as<engine::String>(parameter))
            opened += "(" + reason->value + ")";
    }
};
Delegating<Door<'m'>> mainScene("MainScene");
Delegating<Door<'c'>> createRoleScene("CreateRoleScene");
Delegating<Door<'b'>> bindRoleBorder("BindRoleBorder");
Delegating<Door<'l'>> realLoginScene("RealLoginScene");

class LoginRoadTest : public GameStage {
protected:
    LoginRoadTest()
    {
        useGameData();
        Settings::instance().reload();
        ServerLoginRecord::instance().init();
        LoginHandle::instance().reset();
        while (AnimationLayer::instance()->decreaseCount() > 0) { } // other tests leave requests unanswered
        Global::OS_UDID = "the-device";
        opened.clear();
    }
    ~LoginRoadTest() override
    {
        LoginHandle::instance().reset();
        Global::player = nullptr;
    }

    LoginTarget targetOn(std::size_t realm, const std::string& account = "@uid@", const std::string& password = {})
    {
        return { { "Server " + std::to_string(realm), game.server.gameAddress(realm), "area", std::to_string(realm) }, account, password };
    }
    // Where the login leads, and whether the player can go on there.
    std::string follow(const LoginTarget& target, Otherwise otherwise = Otherwise::LoginScreen)
    {
        LoginRoad::logIn(target, otherwise);
        return next();
    }
    std::string next()
    {
        runUntil([] { return !opened.empty(); });
        pass(0.5f); // dialogs hold touches while they open
        EXPECT_FALSE(AnimationLayer::instance()->isVisible());
        return std::exchange(opened, {});
    }
    bool waitForEvents(int code, int count)
    {
        return runUntil([&] { return countEvents(code) >= count; });
    }
    void createRole(const std::string& name)
    {
        client::IoBuffer request;
        request.writeUtf(LoginHandle::instance().getLoginAccount());
        request.writeUtf(LoginHandle::instance().getLoginSid());
        request.writeUtf(name);
        request.writeShort(1);
        Global::handle->access(Global::connect.get(), 1003, &request, nullptr, 0);
    }

    TemporaryFolder folder;
    OnlineGame game;
    LogCapture log;
};

} // namespace

TEST_F(LoginRoadTest, AGuestGetsInWithOneTapAndIsRemembered)
{
    EXPECT_EQ(follow(targetOn(0)), "m");
    EXPECT_EQ(countEvents(LoginHandle::eventLoaded), 1);
    EXPECT_FALSE(Global::player->getIsRoleCreated());
    EXPECT_EQ(LastLogin::get().server.name, "Server 0");
    EXPECT_TRUE(LastLogin::get().isGuest());
    EXPECT_EQ(ServerLoginRecord::instance().getUserData("@uid@").size(), 1u);
    EXPECT_TRUE(AccountRecords::get().empty());
    EXPECT_EQ(log.count("the-device") + log.count(LoginHandle::instance().getLoginSid()), 0);
}

TEST_F(LoginRoadTest, WhoHasNoRoleCreatesOneAndThenGetsIn)
{
    game.server.addAccount("ann", "secret", {});
    EXPECT_EQ(follow(targetOn(0, "ann", "secret")), "c");
    createRole("Admiral Ann");
    LoginRoad::logInAgain(); // the requests keep their order
    EXPECT_EQ(next(), "m");
    EXPECT_EQ(AccountRecords::get(), std::vector<std::string> { "ann" });
    EXPECT_EQ(log.count("secret"), 0);
}

TEST_F(LoginRoadTest, AnAccountMayTakeOverTheGuestsRole)
{
    ASSERT_EQ(follow(targetOn(0)), "m");
    createRole("Guest Gus");
    game.server.addAccount("ann", "secret", {});
    EXPECT_EQ(follow(targetOn(0, "ann", "secret")), "b");
    EXPECT_EQ(LastLogin::get().account, "ann"); // whom the question is about
}

TEST_F(LoginRoadTest, AFailedLoginLeadsWhereItShould)
{
    ASSERT_EQ(follow(targetOn(0)), "m");
    LoginTarget wrong = targetOn(1, "ann", "guess");
    EXPECT_EQ(follow(wrong), "l(account_or_password_wrong)");

    ASSERT_EQ(follow(targetOn(0)), "m");
    LoginRoad::logIn(wrong, Otherwise::FormerServer);
    EXPECT_TRUE(waitFor(Global::translate("account_or_password_wrong")));
    EXPECT_TRUE(waitForEvents(LoginHandle::eventLoaded, 3)); // back where he was
    EXPECT_EQ(opened, "");
    EXPECT_EQ(LastLogin::get().server.serverId, "0");

    // The account is right, but the load isn't answered: nobody can go on in the old screens.
    LoginRoad::logIn(targetOn(1), Otherwise::FormerServer);
    runUntil([] { return !LoginHandle::instance().getLoginSid().empty(); });
    game.server.misbehave(practice::Fault::Refuse, 9);
    EXPECT_EQ(next(), "l(connect server error)");
}

TEST_F(LoginRoadTest, ASecondLoginTakesThePlaceOfOneThatIsUnderWay)
{
    game.server.addAccount("ann", "secret");
    LoginRoad::logIn(targetOn(0));
    EXPECT_EQ(follow(targetOn(0, "ann", "secret")), "m");
    EXPECT_EQ(LoginHandle::instance().getLoginAccount(), "ann");
    pass(1);
    EXPECT_EQ(opened, "");
    EXPECT_EQ(countEvents(LoginHandle::eventLoaded), 1);
}

TEST_F(LoginRoadTest, TheGameLogsInAgainWhenTheConnectionComesBack)
{
    ASSERT_EQ(follow(targetOn(0)), "m");
    pass(1); // a connection that ends sooner counts as a failed attempt
    game.server.dropConnections();
    EXPECT_TRUE(waitForEvents(LoginHandle::eventLoaded, 2));
    EXPECT_EQ(countEvents(LoginHandle::eventLoggedInAgain), 1);

    pass(1);
    game.server.stop(); // and every login with it
    game.server.start();
    EXPECT_TRUE(waitForEvents(LoginHandle::eventLoaded, 3));
    EXPECT_EQ(countEvents(LoginHandle::eventLoggedInAgain), 1);
    EXPECT_FALSE(AnimationLayer::instance()->isVisible());
    EXPECT_EQ(opened, ""); // the player stays where he is
}

TEST_F(LoginRoadTest, WhoseAccountIsGoneMeanwhileIsSentToTheLogin)
{
    game.server.addAccount("ann", "secret");
    ASSERT_EQ(follow(targetOn(0, "ann", "secret")), "m");
    LastLogin::setAccount("ann", "changed elsewhere");
    pass(1);
    game.server.stop();
    game.server.start();
    EXPECT_EQ(next(), "l(account_or_password_wrong)");
    EXPECT_FALSE(Global::connect);
}
