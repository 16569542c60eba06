// Measures a frame of the main screen with port, sea, clouds and ships. It should take the drawing thread at most 1.5
// times as long as a plain loop that submits the same vertices. FromLoginToPort measures the time from the login's last
// reply to the first frame.

#include "bench/GameData.h"
#include "bench/Window.h"
#include "bench/scene/PlainLoop.h"
#include "bench/scene/ThreadTime.h"
#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/scene/Director.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/core/LoadResourceScene.h"
#include "scene/main/MainScene.h"
#include "server/PlayerState.h"

#include <benchmark/benchmark.h>
#include <sys/resource.h>

using namespace engine;

namespace {

class MainSceneBench : public benchmark::Fixture {
public:
    void SetUp(benchmark::State&) override
    {
        openWindow();
        openGameData();
        client::init();
        for (std::string_view sheet : LoadResourceScene::sharedResources())
            if (sheet.ends_with(".plist"))
                SpriteFrameCache::instance().addSheet(std::string(sheet));
    }
    void TearDown(benchmark::State&) override
    {
        director.end();
        if (Global::player)
            Global::player->getIsland()->stopTimer();
        Global::player = nullptr;
    }
    void open()
    {
        client::IoBuffer block;
        int now = client::currentTimeSeconds();
        practice::PlayerState::settled(now).write(block, now);
        Role::bytesReadRole(&block);
        director.replaceScene(MainScene::scene());
        frame();
    }
    void frame()
    {
        director.step(1.f / 60);
        director.draw();
        glFinish();
    }

    Director& director = Director::instance();
};

} // namespace

BENCHMARK_F(MainSceneBench, PlainLoop)(benchmark::State& state)
{
    open();
    PlainLoop loop;
    loop.record([this] { frame(); });
    for (auto _ : state)
        loop.run();
    state.counters["calls"] = static_cast<double>(loop.countCalls());
}

BENCHMARK_F(MainSceneBench, Frame)(benchmark::State& state)
{
    open();
    for (auto _ : state)
        frame();
}

// Measures frame and plain loop by turns, so that other programs slow down both. The counter "ratio" is the result.
BENCHMARK_F(MainSceneBench, FrameBesidePlainLoop)(benchmark::State& state)
{
    open();
    PlainLoop loop;
    loop.record([this] { frame(); });
    std::vector<double> frames;
    std::vector<double> loops;
    for (auto _ : state) {
        frames.push_back(secondsFor([this] { frame(); }));
        loops.push_back(secondsFor([&loop] { loop.run(); }));
    }
    state.counters["ratio"] = percentile(frames, 50) / percentile(loops, 50);
}

BENCHMARK_F(MainSceneBench, FromLoginToPort)(benchmark::State& state)
{
    for (auto _ : state)
        open();
    rusage usage {};
    getrusage(RUSAGE_SELF, &usage);
    state.counters["MB"] = static_cast<double>(usage.ru_maxrss) / 1024;
}
