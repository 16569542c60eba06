#include "engine/file/Settings.h"
#include "engine/touch/TextInput.h"
#include "game/core/Openable.h"
#include "game/login/LastLogin.h"
#include "game/login/LoginHandle.h"
#include "game/login/LoginRoad.h"
#include "sample/role/Player.h"
#include "scene/AnimationLayer.h"
#include "stage/LogCapture.h"
#include "stage/LoginStage.h"

#include <fstream>
#include <iterator>

using testing::Contains;
using testing::Not;

namespace {

// With every screen, as a player sees them.
class LoginStoryTest : public LoginStage {
protected:
    LoginStoryTest()
        : LoginStage({})
    {
        game.server.setWantedVersion(static_cast<float>(Global::Version), "");
    }

    void waitUntilItTakesTaps(const std::string& text)
    {
        ASSERT_TRUE(waitFor(text));
        pass(0.7f);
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
    void typeName(const std::string& name)
    {
        waitUntilItTakesTaps("Who takes command?");
        tap({ 320, director.getDesignSize().height / 2 - 140 });
        pass(0.5f);
        engine::TextInput::instance().type(name);
    }
};

} // namespace

TEST_F(LoginStoryTest, ANameWhoseAnswerIsLostIsKept)
{
    startAndLogIn();
    choose("Agree");
    ASSERT_TRUE(waitFor("Who takes command?"));
    pass(1); // a connection that ends sooner counts as a failed attempt
    typeName("Nelson");
    constexpr int rolePort = 1003;
    game.server.misbehave(practice::Fault::CutReply, 1, rolePort);
    choose("Create role");
    ASSERT_TRUE(waitFor("Nelson")); // by the new login
    pass(11);
    EXPECT_THAT(texts(), Not(Contains("Who takes command?")));
}
