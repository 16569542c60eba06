// Measures the main screen of a player who has played for months, with all that can lie on it: marks, chat line, icons,
// offers and fleets. A frame should take at most 1.5 times as long as a plain loop that submits the same vertices, and
// the program should use at most 320 MB, nearly all of it for pictures.

#include "bench/GameData.h"
#include "bench/Rounds.h"
#include "bench/Window.h"
#include "bench/scene/PlainLoop.h"
#include "bench/scene/ThreadTime.h"
#include "engine/draw/SpriteFrameCache.h"
#include "game/login/LoginHandle.h"
#include "game/login/LoginTarget.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/core/LoadResourceScene.h"
#include "scene/main/MainScene.h"
#include "server/PlayerState.h"
#include "stage/BusyPlayer.h"
#include "stage/OnlineGame.h"
#include "stage/Pump.h"

#include <benchmark/benchmark.h>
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
    openWindow();
    openGameData();
    for (std::string_view resource : LoadResourceScene::sharedResources())
        if (resource.ends_with(".plist"))
            SpriteFrameCache::instance().addSheet(std::string(resource));
    Director& director = Director::instance();
    director.setDesignSize({ 640, 960 });
    director.startAnimation();
    OnlineGame game({ .hasStrangers = true });
    game.server.addAccount("admiral", "admiral", { "Admiral" }, practice::PlayerState::veteran);
    logIn("admiral");
    if (!Global::player) {
        state.SkipWithError("the admiral can't log in");
        return;
    }
    makeBusy(*Global::player);
    director.replaceScene(MainScene::scene());
    auto frame = [&director] {
        client::run(client::currentTimeMillis());
        director.step(1.f / 60);
        director.draw();
        glFinish();
    };
    for (int left = rounds(secondsToSettle * 60); left > 0; --left) {
        frame();
        std::this_thread::sleep_for(std::chrono::milliseconds(2)); // gives the server's thread time to answer
    }

    PlainLoop loop;
    std::vector<double> frames;
    std::vector<double> plain;
    for (auto _ : state) {
        frames.push_back(secondsFor(frame));
        state.PauseTiming();
        loop.record(frame);
        plain.push_back(secondsFor([&] { loop.run(); }));
        state.ResumeTiming();
    }
    state.counters["middle"] = percentile(frames, 50) / percentile(plain, 50);
    state.counters["slowest"] = percentile(frames, 99) / percentile(plain, 99);
    state.counters["calls"] = static_cast<double>(loop.countCalls());
    state.counters["MB"] = megabytesInUse();
    director.end();
    Global::player->getIsland()->stopTimer();
    Global::player = nullptr;
}
BENCHMARK(busyPort)->Iterations(rounds(20 * 60))->Unit(benchmark::kMicrosecond);

} // namespace
