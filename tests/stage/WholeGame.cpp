#include "stage/WholeGame.h"

#include "client/ClientHelpers.h"
#include "dialogs/AnimationLayer.h"
#include "engine/touch/KeyDispatcher.h"
#include "engine/touch/TextInput.h"
#include "game/core/BuildSettings.h"
#include "game/core/Global.h"
#include "game/guide/GuideTarget.h"
#include "game/login/LoginHandle.h"
#include "game/login/LoginRoad.h"
#include "sample/role/Player.h"
#include "stage/Answers.h"
#include "stage/Belongings.h"
#include "stage/GuidePlayer.h"
#include "stage/Picture.h"

#include <algorithm>
#include <chrono>
#include <cmath>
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
    awaitServer();
    live(3); // in this time the game asks the server which client version it wants
}

void WholeGame::awaitServer()
{
    EXPECT_TRUE(runUntil([this] { return isShown("Set sail") && !isShown("Looking for servers..."); }));
}

void WholeGame::live(float seconds)
{
    constexpr int frame = 50;
    constexpr int busyFrame = 10; // milliseconds, while an answer is awaited: longer ones let requests time out on a busy machine
    constexpr int mostLooks = 1000; // limits the wait, since some answers are lost
    int step = frame;
    for (int passed = 0; passed < static_cast<int>(seconds * 1000); passed += step) {
        hearAnswers(mostLooks);
        step = AnimationLayer::instance()->isVisible() ? busyFrame : frame;
        client::advanceClock(step);
        director.step(static_cast<float>(step) / 1000);
        std::this_thread::sleep_for(std::chrono::milliseconds(1));
    }
}

void WholeGame::settle()
{
    live(1);
    EXPECT_TRUE(runUntil([] { return !AnimationLayer::instance()->isVisible(); }));
}

std::string WholeGame::showScreen()
{
    std::string picture = testing::TempDir() + testing::UnitTest::GetInstance()->current_test_info()->name() + ".png";
    savePicture(currentPicture(), picture);
    std::vector<std::string> shown = texts();
    std::ranges::reverse(shown); // the text in front comes first
    return picture + ", which says " + testing::PrintToString(shown);
}

void WholeGame::choose(const std::string& button)
{
    if (HasFailure())
        return;
    settle();
    if (!waitForButton(button))
        FAIL() << "there is no " << button << " on " << showScreen();
    tapOn(button);
    settle();
}

void WholeGame::press(engine::Point place)
{
    if (HasFailure())
        return;
    settle();
    tap(place);
    settle();
}

void WholeGame::expectText(const std::string& text)
{
    if (!HasFailure() && !waitFor(text))
        FAIL() << "nothing says \"" << text << "\" on " << showScreen();
}

void WholeGame::closeScreens()
{
    constexpr int most = 8;
    for (int screen = 0; screen < most && !HasFailure() && hasButton("#close"); ++screen)
        choose("#close");
    if (!HasFailure()) {
        EXPECT_FALSE(hasButton("#close")) << showScreen();
    }
}

void WholeGame::followLessons()
{
    constexpr int mostMoments = 1000, silence = 40;
    for (int moment = 0, silent = 0; moment < mostMoments && silent < silence; ++moment) {
        live(0.25f);
        silent = followGuide().empty() && waitingGuideStep().empty() ? silent + 1 : 0;
    }
}

void WholeGame::visit(const std::string& building)
{
    const engine::Point free { 400, 510 }; // a place without tips and buttons
    for (int attempt = 0; attempt < 10 && !HasFailure(); ++attempt) {
        auto place = GuideTarget::find(building);
        ASSERT_TRUE(place) << building << "; the screen says " << testing::PrintToString(texts());
        engine::Point way = free - place->centre();
        if (std::abs(way.x) < 150 && std::abs(way.y) < 100)
            break;
        pull(free, free + engine::Point { std::clamp(way.x, -200.f, 200.f), std::clamp(way.y, -150.f, 150.f) });
    }
    choose(building);
    if (!isShown("Your rewards"))
        return;
    press(free); // the tap has caught a plane's gift, so this one closes the rewards, and the next one goes to the building
    choose(building);
}

void WholeGame::pressBack()
{
    director.getKeyDispatcher().back();
    live(1); // a press of the back key takes effect once no second press has followed
    settle();
}

void WholeGame::pull(engine::Point from, engine::Point to)
{
    constexpr int steps = 10;
    touches.began(0, from);
    for (int step = 1; step <= steps; ++step) {
        touches.moved(0, from + (to - from) * (static_cast<float>(step) / steps));
        live(0.05f);
    }
    live(0.3f); // the finger rests, or the view would slide on
    touches.ended(0, to);
    settle();
}

void WholeGame::writeInto(engine::Point box, const std::string& text)
{
    tap(box);
    live(0.5f);
    engine::TextInput::instance().type(text);
}

void WholeGame::logIn(const std::string& account)
{
    const LoginHandle& login = LoginHandle::instance();
    auto isLoggedIn = [&login] { return !login.getLoginSid().empty(); };
    // If the game is just logging in again by itself, waits for that: it still knows the account.
    EXPECT_TRUE(runUntil([&] { return isLoggedIn() || login.getLoginAccount().empty(); }));
    if (!isLoggedIn() && isShown("Set sail"))
        awaitServer();
    LoginTarget target;
    target.server.address = game.server.gameAddress();
    target.account = target.password = account;
    logInAnew([&] { LoginRoad::logIn(target); });
    live(4);
}

void WholeGame::compareWithServer(bool withAlliance)
{
    constexpr int room = 5;
    runUntil([] { return !AnimationLayer::instance()->isVisible(); }); // waits until the orders under way are answered
    constexpr float friendsNeed = 9;
    live(friendsNeed); // in these seconds friends answer a call for help, and the server answers requests for which nobody waits
    while (secondsToNextChange(*Global::player) < room)
        live(room);
    hearNews(); // reads the news of the last change
    Belongings before = belongingsOf(*Global::player);
    logInAnew();
    Belongings after = belongingsOf(*Global::player);
    if (!withAlliance)
        for (Belongings* all : { &before, &after }) {
            for (const auto& [name, value] : sharedOf(*all))
                all->erase(name);
            all->erase("alliance requests"); // an officer of the alliance may answer these requests at any time
        }
    EXPECT_EQ(differences(before, after), "");
}
