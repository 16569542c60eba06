// Starts the game beside a practice server, logs in as a player who has played for months, and ends once a button of
// the main screen takes a tap. Prints how many milliseconds have passed since the login began, and how many of them the
// drawing thread has computed.

#include "bench/scene/ThreadTime.h"
#include "bench/start/playOn.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/file/Files.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/touch/TouchDispatcher.h"
#include "game/core/GameApplication.h"
#include "game/core/Global.h"
#include "game/login/LoginRoad.h"
#include "scene/login/RealLoginScene.h"
#include "scene/main/MainScene.h"
#include "server/PlayerState.h"

#include <algorithm>
#include <chrono>
#include <cstdio>
#include <filesystem>

using namespace engine;

namespace {

using Clock = std::chrono::steady_clock;

constexpr auto timeToSettle = std::chrono::seconds(2); // wait before the login: meanwhile the login screen asks the server for its version
std::string gameAddress;
Clock::time_point shownAt;
Clock::time_point tappedAt;
double computedBefore = 0;

bool takesTap(const MenuItem& button)
{
    Size size = button.getContentSize();
    TouchDispatcher& touches = Director::instance().getTouchDispatcher();
    touches.began(0, button.toWorld({ size.width / 2, size.height / 2 }));
    bool isTaken = button.isSelected();
    touches.cancelled(0);
    return isTaken;
}

bool hasButtonThatTakesATap(const Node& node)
{
    auto* item = as<const MenuItem>(&node);
    return node.isVisible()
        && ((item && item->isEnabled() && takesTap(*item))
            || std::ranges::any_of(node.getChildren(), [](const auto& child) { return hasButtonThatTakesATap(*child); }));
}

template <class Screen> Screen* running()
{
    Scene* scene = Director::instance().getRunningScene();
    return scene && !scene->getChildren().empty() ? as<Screen>(scene->getChildren().front().get()) : nullptr;
}

void endOnceThePortTakesATap()
{
    auto* port = running<MainScene>();
    if (port && hasButtonThatTakesATap(*port)) {
        std::chrono::duration<double, std::milli> passed = Clock::now() - tappedAt;
        std::printf("%.0f %.0f\n", passed.count(), (threadSeconds() - computedBefore) * 1000);
        std::fflush(stdout);
        std::_Exit(0);
    }
    runOnMainThread(endOnceThePortTakesATap);
}

void logInOnceThatIsPossible()
{
    if (!running<RealLoginScene>())
        shownAt = Clock::now();
    if (Clock::now() - shownAt < timeToSettle)
        return runOnMainThread(logInOnceThatIsPossible);
    LoginTarget target;
    target.server.address = gameAddress;
    target.account = target.password = "admiral";
    tappedAt = Clock::now();
    computedBefore = threadSeconds();
    LoginRoad::logIn(target);
    runOnMainThread(endOnceThePortTakesATap);
}

} // namespace

int main(int, char** argv)
{
    setLogReceiver([](LogLevel, std::string_view) {});
    Files::instance().setAssetFolder(argv[1]);
    std::filesystem::path kept = std::filesystem::temp_directory_path() / "marivo-bench-login";
    std::filesystem::remove_all(kept); // otherwise the login screen would look for the server of the last run
    Files::instance().setWritablePath(kept);
    practice::PracticeServer server;
    server.addAccount("admiral", "admiral", { "Admiral" }, practice::PlayerState::veteran);
    server.setWantedVersion(static_cast<float>(Global::Version), "");
    gameAddress = server.gameAddress();
    playOn(server);
    runOnMainThread(logInOnceThatIsPossible);
    return GameApplication().run("Marivo", 640, 960) + 1;
}
