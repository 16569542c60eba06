// Measures the main screen of a player who has played for months, with all that can lie on it: marks, chat line, icons,
// offers and fleets, and the program's memory, nearly all of which is for pictures.

#include "bench/scene/MeasureFrames.h"
#include "game/login/LoginHandle.h"
#include "game/login/LoginTarget.h"
#include "scene/main/MainScene.h"
#include "server/PlayerState.h"
#include "stage/BusyPlayer.h"
#include "stage/OnlineGame.h"
#include "stage/Pump.h"

#include <unistd.h>

#include <fstream>

using namespace engine;

namespace {

// The program's memory, without the files that are mapped into it.
double megabytesInUse()
{
    std::ifstream file("/proc/self/statm");
    double all = 0, resident = 0, shared = 0;
    file >> all >> resident >> shared;
    return (resident - shared) * static_cast<double>(sysconf(_SC_PAGESIZE)) / 1'000'000;
}

void logIn(const std::string& account)
{
    LoginTarget target;
    target.account = target.password = account;
    LoginHandle::instance().login(target);
    pumpUntil([] { return Global::player != nullptr; });
}

void busyPort(benchmark::State& state)
{
    constexpr int secondsToSettle = 5;
    openGame();
    OnlineGame game({ .hasStrangers = true });
    game.server.addAccount("admiral", "admiral", { "Admiral" }, practice::PlayerState::veteran);
    logIn("admiral");
    if (!Global::player) {
        state.SkipWithError("the admiral can't log in");
        return;
    }
    makeBusy(*Global::player);
    Director& director = Director::instance();
    director.replaceScene(MainScene::scene());
    auto step = [&director] {
        client::run(client::currentTimeMillis());
        director.step(1.f / 60);
    };
    for (int left = rounds(secondsToSettle * 60); left > 0; --left) {
        step();
        drawFrame();
        std::this_thread::sleep_for(std::chrono::milliseconds(2)); // gives the server's thread time to answer
    }
    measureFrames(state, step);
    limit(state, "MB", megabytesInUse(), 320);
    closeGame();
}
BENCHMARK(busyPort)->Iterations(rounds(20 * 60))->Unit(benchmark::kMicrosecond);

} // namespace
