// Measures a battle of two full fleets, from the first salvo to the result. A frame should take the drawing thread at
// most 1.5 times as long as a plain loop that submits the same vertices, even in the slowest hundredth of all frames.

#include "bench/GameData.h"
#include "bench/Rounds.h"
#include "bench/Window.h"
#include "bench/scene/PlainLoop.h"
#include "bench/scene/ThreadTime.h"
#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/scene/Scene.h"
#include "game/battle/FightManager.h"
#include "sample/island/Fleet.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/core/LoadResourceScene.h"
#include "server/sea/Battle.h"

#include <benchmark/benchmark.h>

using namespace engine;
using practice::BattleSide;

namespace {

constexpr int framesForOne = 4; // the benchmark draws only every fourth frame, to save time

void startBattle()
{
    BattleSide sides[2] { { "Anna", 24 }, { "Iron Corsairs", 24 } };
    for (BattleSide& side : sides) {
        BattleSide::Fleet& ships = side.fleets.emplace_back();
        for (int sid : { 10005, 10014, 10024, 10006, 10035, 10071 })
            ships.push_back({ static_cast<int>(ships.size()), sid, 60 });
    }
    practice::Battle battle(sides[0], sides[1], 7);
    client::IoBuffer reply;
    battle.write(reply, 3);
    auto info = make<Dictionary>();
    FightManager::Events events;
    FightManager::bytesReadTotalCommonBattleData(&reply, *info, events);
    FightManager::instance()->init(info, events);
}

void battle(benchmark::State& state)
{
    openWindow();
    openGameData();
    client::init();
    for (std::string_view sheet : LoadResourceScene::sharedResources())
        if (sheet.ends_with(".plist"))
            SpriteFrameCache::instance().addSheet(std::string(sheet));
    Director& director = Director::instance();
    director.setDesignSize({ 640, 960 });
    director.startAnimation();
    client::IoBuffer block;
    int now = client::currentTimeSeconds();
    practice::PlayerState::settled(now).write(block, now);
    Role::bytesReadRole(&block);
    director.replaceScene(Scene::create());
    director.step(0);
    startBattle();
    for (int frame = 0; frame < 3 * 60; ++frame)
        director.step(1.f / 60);

    auto draw = [&director] {
        director.draw();
        glFinish();
    };
    PlainLoop loop;
    std::vector<double> frames;
    std::vector<double> plain;
    for (auto _ : state) {
        for (int frame = 1; frame < framesForOne; ++frame)
            director.step(1.f / 60);
        frames.push_back(secondsFor([&] {
            director.step(1.f / 60);
            draw();
        }));
        state.PauseTiming();
        loop.record(draw);
        plain.push_back(secondsFor([&] { loop.run(); }));
        state.ResumeTiming();
    }
    state.counters["middle"] = percentile(frames, 50) / percentile(plain, 50);
    state.counters["slowest"] = percentile(frames, 99) / percentile(plain, 99);
    state.counters["calls"] = static_cast<double>(loop.countCalls());
    director.end();
    Global::player->getIsland()->stopTimer();
    Global::player = nullptr;
}
BENCHMARK(battle)->Iterations(rounds(40 * 60 / framesForOne))->Unit(benchmark::kMicrosecond);

} // namespace
