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

    // Taps when the game lets him.
    void choose(const std::string& button)
    {
        ASSERT_TRUE(waitFor(button));
        pass(0.7f);
        runUntil([] { return !AnimationLayer::instance()->isVisible(); });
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
        ASSERT_TRUE(waitFor("Who takes command?"));
        pass(0.7f);
        tap({ 320, director.getDesignSize().height / 2 - 140 });
        pass(0.5f);
        engine::TextInput::instance().type(name);
    }
    bool says(const std::string& text) const { return testing::Matches(Contains(text))(texts()); }
    // And takes what a new commander is given: a welcome, then reinforcements.
    void nameRole(const std::string& name)
    {
        typeName(name);
        choose("Create role");
        choose("Confirm");
        ASSERT_TRUE(runUntil([&] { return says("OK") || says("Claim"); }));
        choose(says("OK") ? "OK" : "Claim");
        pass(1);
    }
    // Through the menu of the main screen
    void openOptions()
    {
        drag({ 560, 60 }, { 200, 60 });
        pass(1);
        choose("Options");
        ASSERT_TRUE(waitFor("Change account"));
    }
    bool isLoadedAgain(int times)
    {
        return runUntil([&] { return countEvents(LoginHandle::eventLoaded) >= times; });
    }
};

} // namespace

TEST_F(LoginStoryTest, AGuestNamesHisRoleAndComesBackToIt)
{
    LogCapture log;
    startAndLogIn();
    choose("Agree");
    nameRole("Nelson");
    ASSERT_TRUE(waitFor("Nelson"));
    int role = Global::player->getId();

    openOptions();
    choose("Change account");
    choose("Set sail");
    ASSERT_TRUE(waitFor("Nelson"));
    EXPECT_EQ(Global::player->getId(), role);
    pass(1);
    EXPECT_THAT(texts(), Not(Contains("Who takes command?")));
    EXPECT_EQ(log.count("the-device") + log.count(LoginHandle::instance().getLoginSid()), 0);
}

TEST_F(LoginStoryTest, ANameWhoseAnswerIsLostIsKept)
{
    startAndLogIn();
    choose("Agree");
    ASSERT_TRUE(waitFor("Who takes command?"));
    pass(1); // a connection that ends sooner counts as a failed attempt
    typeName("Nelson");
    game.server.misbehave(practice::Fault::CutReply);
    choose("Create role");
    ASSERT_TRUE(waitFor("Nelson")); // by the new login
    pass(11);
    EXPECT_THAT(texts(), Not(Contains("Who takes command?")));
}

TEST_F(LoginStoryTest, AfterTheServersRestartEveryButtonWorks)
{
    startAndLogIn();
    choose("Agree");
    nameRole("Nelson");
    ASSERT_TRUE(waitFor("Nelson"));
    openOptions();
    pass(1);
    game.server.stop();
    pass(1);
    game.server.start();
    ASSERT_TRUE(isLoadedAgain(2));
    pass(1);
    choose("Notices");
    EXPECT_THAT(texts(), Contains("Full energy"));
    tap({ 562, director.getDesignSize().height / 2 + 402 }); // closes them
    pass(1);
    choose("Change server");
    choose("All servers");
    choose("Dawn Harbour");
    EXPECT_THAT(texts(), Contains("You are on this server already."));
}

TEST_F(LoginStoryTest, AServerThatDoesNotAnswerLeavesThePlayerWhereHeIs)
{
    startAndLogIn();
    choose("Agree");
    nameRole("Nelson");
    ASSERT_TRUE(waitFor("Nelson"));
    LoginTarget nowhere = LastLogin::get();
    nowhere.server = { "Nowhere", "tcp://127.0.0.1:1", "atlantic", "9" };
    LoginRoad::logIn(nowhere, LoginRoad::Otherwise::FormerServer);
    pass(11);
    ASSERT_TRUE(isLoadedAgain(2));
    EXPECT_EQ(LastLogin::get().server.name, "Dawn Harbour");
    choose("Confirm");
    openOptions();
}
