/*
 * Logs in to a practice server and plays the steps from there to the main screen: naming a role,
 * switching roles and moving to another server. The tests tap on the open screens, let time pass,
 * and then compare the shown texts with the state that the game keeps, such as Global::player and
 * LastLogin. InGame prepares the shared list of servers and builds the login targets for two
 * realms. Since the server answers later, a test must wait for a screen, a text or an event before
 * it checks the outcome.
 */
#include "client/TcpConnectProducer.h"
#include "dialogs/AnimationLayer.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/file/Settings.h"
#include "engine/touch/TextInput.h"
#include "game/core/Openable.h"
#include "game/login/ChangeServerHandler.h"
#include "game/login/LastLogin.h"
#include "game/login/LoginHandle.h"
#include "game/login/LoginRoad.h"
#include "game/login/RoleHandler.h"
#include "game/login/ServerListGetter.h"
#include "game/login/ServerLoginRecord.h"
#include "sample/role/Player.h"
#include "stage/LoginStage.h"

using engine::Settings;
using testing::Contains;
using testing::Not;

namespace {

// The whole game, but for its main screen and its login screen
class InGame : public LoginStage {
protected:
    // The list of servers is shared by all tests in the process, so it is fetched anew here. The
    // wait for its event keeps a test from starting before the new list is there.
    InGame()
        : LoginStage({ "MainScene", "RealLoginScene" })
    {
        Settings::instance().setText("PROTOCOL_KEY", Global::UserProtorcolVersion);
        ServerListGetter::of("atlantic").flushServerList(); // other tests have had other servers
        runUntil([this] { return countEvents(ServerListGetter::eventServerList) > 0; });
    }

    // Realm 0 becomes Dawn Harbour in "atlantic" with the number "1", realm 1 Coral Bay in
    // "pacific" with "2". Without an account the target uses the default id and an empty password.
    LoginTarget targetOn(std::size_t realm, const std::string& account = client::Certify::DEFAULT_ID, const std::string& password = {})
    {
        return { { realm ? "Coral Bay" : "Dawn Harbour", game.server.gameAddress(realm), realm ? "pacific" : "atlantic",
                     std::to_string(realm + 1) },
            account, password };
    }
    // Serves only logins that lead straight to a screen. Where the question for a name comes
    // first, the tests call LoginRoad::logIn themselves and wait for that question.
    std::string logIn(const LoginTarget& target)
    {
        LoginRoad::logIn(target);
        return nextScreen();
    }
    // The half second comes before the wait because the animation may not be visible yet right
    // after the opening; the wait would then end at once.
    void openServers()
    {
        openScreen("ServerList", &ChangeServerHandler::instance());
        pass(0.5f);
        // until the request for the areas has ended, with or without an answer
        runUntil([] { return !AnimationLayer::instance()->isVisible(); });
    }
    void openAllServers()
    {
        openServers();
        tapOn("All servers");
        pass(0.5f);
    }
    void typeName(const std::string& name)
    {
        // Measured from the middle of the screen, so that the tap meets the box at any design
        // height: at a height of 960 it goes to 340.
        engine::Point box { 320, director.getDesignSize().height / 2 - 140 };
        tap(box);
        pass(0.5f);
        engine::TextInput::instance().type(name);
    }
};

} // namespace

// Tries an empty name first, which must bring a message and leave the screen usable, and then a
// name with blanks around it together with the other portrait.
TEST_F(InGame, ANewPlayerNamesHisRole)
{
    ASSERT_EQ(logIn(targetOn(0)), "M");
    openScreen("CreateRoleScene", scene.get());
    pass(0.5f);
    tapOn("Take command");
    EXPECT_THAT(texts(), Contains("Please choose a name."));
    pass(0.5f);
    tapOn("Confirm");
    pass(0.5f);
    openScreen("CreateRoleScene", scene.get()); // a second request for the open screen changes nothing
    // The reference keeps the old player alive. A player made by a new login could thus not get
    // the same address and pass for him in the comparison below.
    engine::Ref<Player> before = Global::player;
    typeName(" Nelson "); // many keyboards add a blank behind a word
    tap({ 386, director.getDesignSize().height / 2 + 82 }); // chooses the woman's portrait
    pass(0.5f);
    tapOn("Take command");
    // The comparison is exact, so the blanks typed on both sides must be gone from the name.
    ASSERT_TRUE(runUntil([] { return Global::player->getName() == "Nelson"; }));
    // The screen was requested twice, but the name may be reported only once.
    EXPECT_EQ(countEvents(RoleHandler::eventNamed), 1);
    EXPECT_EQ(Global::player->getCurrHeadSid(), 50002);
    EXPECT_TRUE(Global::player->getIsRoleCreated());
    EXPECT_EQ(Global::player, before) << "without a new login";
    pass(1);
    EXPECT_THAT(texts(), Not(Contains("Take command")));
}

// Compares one point of each portrait over 15 frames, a quarter of a second. The assertion ends
// the test at the first frame that differs and prints its number.
TEST_F(InGame, TheFacesStandStillUntilOneIsChosen)
{
    openScreen("CreateRoleScene");
    const float height = director.getDesignSize().height / 2 + 82;
    const engine::Point man { 254, height }, lady { 386, height };
    // One frame has to pass before the first colours are taken, so that they come from the opened
    // screen.
    pass(1.f / 60);
    const std::pair first(colorAt(man), colorAt(lady));
    for (int frame = 0; frame < 15; ++frame) {
        pass(1.f / 60);
        ASSERT_EQ(std::pair(colorAt(man), colorAt(lady)), first) << frame;
    }
}

// The message proves that the tap reached the screen for the name and not the tasks, which were
// opened before it.
TEST_F(InGame, ANameIsAskedForAboveWhateverIsOpen)
{
    ASSERT_EQ(logIn(targetOn(0)), "M");
    openScreen("TaskScene");
    pass(1);
    openScreen("CreateRoleScene", scene.get());
    pass(0.5f);
    tapOn("Take command");
    EXPECT_THAT(texts(), Contains("Please choose a name."));
}

// The login stops at the question for a name, and the main screen comes only after the answer.
// That is why the test waits for the button instead of the next screen.
TEST_F(InGame, AnAccountWithoutARoleGetsOneAndThenGetsIn)
{
    game.server.addAccount("ann", "secret", {});
    LoginRoad::logIn(targetOn(0, "ann", "secret"));
    ASSERT_TRUE(waitFor("Take command"));
    pass(0.5f);
    typeName("Ann");
    tapOn("Take command");
    EXPECT_EQ(nextScreen(), "M");
    EXPECT_EQ(Global::player->getName(), "Ann");
}

TEST_F(InGame, WhoClosesTheQuestionForHisNameIsToldWhereItLeads)
{
    game.server.addAccount("ann", "secret", {});
    LoginRoad::logIn(targetOn(0, "ann", "secret"));
    ASSERT_TRUE(waitFor("Take command"));
    pass(0.5f);
    const engine::Point cross { 562, director.getDesignSize().height / 2 + 282 };
    // The second turn taps the cross again, which works only if "Stay" has left the question open.
    for (const char* choice : { "Stay", "Go back" }) {
        // Checked at the start of both turns: neither the login itself nor "Stay" may have opened
        // another screen.
        EXPECT_EQ(opened, "") << "before \"" << choice << '"';
        tap(cross);
        pass(0.5f);
        tapOn(choice);
        pass(0.5f);
    }
    EXPECT_EQ(nextScreen(), "R");
}

TEST_F(InGame, ThePlayerSwitchesBetweenHisRoles)
{
    game.server.addAccount("ann", "secret", { "Ann", "Bess" });
    ASSERT_EQ(logIn(targetOn(0, "ann", "secret")), "M");
    // A copy, because the switch changes the player. The test doesn't assume which of the two
    // roles gets in first; it only asks for a different one afterwards.
    std::string former = Global::player->getName();
    openScreen("ChangePlayerBorder");
    pass(0.5f);
    EXPECT_THAT(texts(), Contains("In command"));
    tapOn("Switch");
    EXPECT_EQ(nextScreen(), "M");
    EXPECT_NE(Global::player->getName(), former);
}

// Goes through three cases in one session: the server that the player is on already, another
// server, and the way back. The role's id tells the realms apart, since the same account has a
// different role on each.
TEST_F(InGame, ThePlayerGoesToAnotherServerAndComesBack)
{
    ASSERT_EQ(logIn(targetOn(0)), "M");
    int role = Global::player->getId();
    openAllServers();
    ASSERT_TRUE(waitFor("Storm Point"));
    pass(0.5f);
    tapOn("Dawn Harbour");
    pass(0.5f);
    EXPECT_THAT(texts(), Contains("You're already on this server."));
    tapOn("Confirm");
    pass(0.5f);
    EXPECT_THAT(texts(), Not(Contains("All servers"))); // the list of servers has closed

    // Hands over the target directly, without the list, which is enough to start the move.
    ChangeServerHandler::instance().setServerInfo(targetOn(1).server);
    EXPECT_EQ(nextScreen(), "M");
    EXPECT_EQ(LastLogin::get().server.name, "Coral Bay");
    EXPECT_EQ(ServerLoginRecord::instance().getUserData(client::Certify::DEFAULT_ID).front().name, "Coral Bay");
    EXPECT_NE(Global::player->getId(), role);

    // This time "All servers" isn't opened: the server that was left must be offered as soon as
    // the list appears.
    openServers();
    tapOn("Dawn Harbour");
    EXPECT_EQ(nextScreen(), "M");
    EXPECT_EQ(Global::player->getId(), role);
}

TEST_F(InGame, AServerListThatCannotBeReachedIsAskedForAgain)
{
    ASSERT_EQ(logIn(targetOn(0)), "M");
    game.server.misbehaveOverHttp(practice::Fault::Refuse, 2); // the request for the areas, and its first repetition
    openAllServers();
    ASSERT_TRUE(waitFor(Global::translate("getServerListingFail")));
    pass(0.5f);
    engine::SpriteFrameCache::instance().remove("pacific.png"); // the game can be older than a region
    // The tap is part of the condition, so it is repeated until the region appears. A single tap
    // could come while the screen can't take it yet.
    EXPECT_TRUE(runUntil([&] {
        tap({ 594, director.getDesignSize().height - 174 }); // asks for the list of servers again
        return testing::Matches(Contains("Atlantic"))(texts());
    }));
    EXPECT_TRUE(waitFor("Storm Point"));
    tap({ 69, director.getDesignSize().height - 293 }); // the second region's flag
    EXPECT_TRUE(waitFor("Pacific"));
}
