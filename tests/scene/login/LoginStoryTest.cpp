/*
 * Follows a player through the real screens from the login to a named role, a linked account and
 * another device, while the server restarts or loses an answer. The fixture keeps no screen shut,
 * so each step has to wait until the screens take taps; choose and typeName do so by calling
 * waitUntilItTakesTaps. Wherever the game has to log in again, the cause is passed to logInAnew as
 * a function.
 */
#include "common/ServerPort.h"
#include "dialogs/AnimationLayer.h"
#include "engine/file/Files.h"
#include "engine/file/Settings.h"
#include "engine/touch/TextInput.h"
#include "game/core/Openable.h"
#include "game/login/LoginHandle.h"
#include "game/login/LoginRoad.h"
#include "game/login/LoginTarget.h"
#include "sample/role/Player.h"
#include "stage/LogCapture.h"
#include "stage/LoginStage.h"

#include <fstream>
#include <iterator>

using testing::Contains;
using testing::Not;

namespace {

// The way into the game with every screen, as a player sees it
class LoginStoryTest : public LoginStage {
protected:
    LoginStoryTest()
        : LoginStage({})
    {
        // The server wants just the version that the game has, so no request to update gets in the
        // way.
        game.server.setWantedVersion(static_cast<float>(Global::Version), "");
    }

    void waitUntilItTakesTaps(const std::string& text)
    {
        ASSERT_TRUE(waitFor(text));
        pass(0.7f);
        // The text can be there while the layer still keeps touches away, and a tap would be lost
        // then.
        ASSERT_TRUE(runUntil([] { return !AnimationLayer::instance()->isVisible(); }));
    }
    void choose(const std::string& button)
    {
        waitUntilItTakesTaps(button);
        tapOn(button);
        pass(0.7f);
    }
    void startAndLogIn()
    {
        openScreen("RealLoginScene");
        ASSERT_TRUE(waitFor("Dawn Harbour"));
        choose("Set sail");
    }
    void typeInto(float below, const std::string& text)
    {
        // Measured from the middle of the screen: 140 lies below it, and a negative value such as
        // -78 lies above it.
        tap({ 320, director.getDesignSize().height / 2 - below });
        pass(0.5f);
        engine::TextInput::instance().type(text);
    }
    void typeName(const std::string& name)
    {
        waitUntilItTakesTaps("Who takes command?");
        typeInto(140, name);
    }
    void restartServer()
    {
        logInAnew([&] {
            game.server.stop();
            // Leaves the game without a server for two seconds, so that it goes through a real
            // loss of the connection.
            pass(2);
            game.server.start();
        });
    }
};

} // namespace

TEST_F(LoginStoryTest, ANameWhoseAnswerIsLostIsKept)
{
    startAndLogIn();
    choose("Agree");
    ASSERT_TRUE(waitFor("Who takes command?"));
    typeName("Nelson");
    logInAnew([this] {
        // Cuts off one reply on the role port, the one to the name. After 11 seconds, the name
        // must be there without being asked for again.
        game.server.misbehave(practice::Fault::CutReply, 1, ServerPort::role);
        choose("Take command");
    });
    pass(11);
    EXPECT_THAT(texts(), Contains("Nelson"));
    EXPECT_THAT(texts(), Not(Contains("Who takes command?")));
}

TEST_F(LoginStoryTest, AGuestPlaysOnThroughARestartAndTakesHisRoleToAnotherDevice)
{
    // Created before the login, so that it also catches what is logged on the way in.
    LogCapture log;
    startAndLogIn();
    choose("Agree");
    typeName("Nelson");
    choose("Take command");
    choose("Confirm"); // closes the list of rewards for the tutorial
    choose("OK"); // closes the notice that tells when reinforcements come
    pass(2);
    restartServer();
    tap({ 440, 70 }); // opens the list of the player's items
    ASSERT_TRUE(waitFor("You have: 3"));
    restartServer(); // the game also has to log in again with a screen open
    openScreen("OptBindAccountScene");
    waitUntilItTakesTaps("Secure your progress");
    typeInto(-78, "nelson@sea.org");
    typeInto(32, "trafalgar");
    typeInto(142, "trafalgar");
    choose("Link");
    ASSERT_TRUE(waitFor("Congratulations"));
    int role = Global::player->getId();
    // None of these may be found in the settings or in the log.
    std::string secrets[] = { "trafalgar", LoginHandle::instance().getLoginSid(), Global::OS_UDID };

    // Writes the settings out, since the test reads the file itself. Finding the address in it
    // shows that it was really read; an empty text would pass all the checks for secrets.
    engine::Settings::instance().flush();
    std::ifstream file(engine::Files::instance().getWritablePath() + "settings.plist");
    std::string settings { std::istreambuf_iterator<char>(file), {} };
    EXPECT_THAT(settings, testing::HasSubstr("nelson@sea.org"));
    for (const std::string& secret : secrets) {
        EXPECT_THAT(settings, Not(testing::HasSubstr(secret)));
        EXPECT_EQ(log.count(secret), 0);
    }

    LoginTarget target;
    target.server.address = game.server.gameAddress();
    target.account = "nelson@sea.org";
    target.password = "trafalgar";
    LoginRoad::returnLoginScene();
    pass(1);
    // With another device id, only the address and the password can lead back to the same role.
    Global::OS_UDID = "another-device";
    logInAnew([&] { LoginRoad::logIn(target); });
    EXPECT_EQ(Global::player->getId(), role);
}
