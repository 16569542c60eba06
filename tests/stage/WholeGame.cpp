#include "stage/WholeGame.h"

#include "client/ClientHelpers.h"
#include "game/core/BuildSettings.h"
#include "game/core/Global.h"
#include "game/login/LoginHandle.h"
#include "game/login/LoginRoad.h"
#include "sample/role/Player.h"
#include "scene/AnimationLayer.h"
#include "stage/Belongings.h"

#include <chrono>
#include <thread>

WholeGame::WholeGame(bool isTall, practice::Options options)
    : LoginStage({}, std::move(options))
{
    director.setFrameSize({ 640, isTall ? 1136.f : 960.f });
    game.server.setWantedVersion(static_cast<float>(Global::Version), "");
    BuildSettings::set("gameCenter", game.server.centreAddress());
    BuildSettings::set("bulletinAddress", game.server.centreAddress());
    BuildSettings::set("updatePort", std::to_string(game.server.updatePort()));
    EXPECT_TRUE(m_application.applicationDidFinishLaunching());
    EXPECT_TRUE(waitFor("Set sail"));
    live(3); // the server is asked for its version
}

void WholeGame::live(float seconds)
{
    constexpr int frame = 50;
    constexpr int busyFrame = 10; // or requests time out before a busy machine has answered
    int step = frame;
    for (int passed = 0; passed < static_cast<int>(seconds * 1000); passed += step) {
        step = AnimationLayer::instance()->isVisible() ? busyFrame : frame;
        client::advanceClock(step);
        director.step(static_cast<float>(step) / 1000);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

void WholeGame::logIn(const std::string& account)
{
    if (LoginHandle::instance().getLoginSid().empty())
        live(3); // the login screen looks for its server, and connects to it anew
    LoginTarget target;
    target.server.address = game.server.gameAddress();
    target.account = target.password = account;
    logInAnew([&] { LoginRoad::logIn(target); });
    live(4);
}

void WholeGame::compareWithServer()
{
    constexpr int room = 5;
    runUntil([] { return !AnimationLayer::instance()->isVisible(); }); // an order that is on its way will be answered
    constexpr float friendsNeed = 9;
    live(friendsNeed); // to answer a call for help; and what isn't waited for will be answered, too
    while (secondsToNextChange(*Global::player) < room)
        live(room);
    hearNews(); // of what the last change has brought
    Belongings before = belongingsOf(*Global::player);
    logInAnew();
    EXPECT_EQ(differences(before, belongingsOf(*Global::player)), "");
}
