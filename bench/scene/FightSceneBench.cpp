// Measures a battle of two full fleets, from the first salvo to the result.

#include "bench/scene/MeasureFrames.h"
#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "engine/scene/Scene.h"
#include "game/battle/FightManager.h"
#include "sample/island/Fleet.h"
#include "server/sea/Battle.h"

using namespace engine;
using practice::BattleSide;

namespace {

constexpr int leftOut = 3; // frames between two that are drawn

// Passes the battle from the server's classes to the game's as bytes, so that the fight starts
// from data that the game has parsed itself.
void startBattle()
{
    BattleSide sides[2] { { "Anna", 24 }, { "Iron Corsairs", 24 } };
    for (BattleSide& side : sides) {
        BattleSide::Fleet& ships = side.fleets.emplace_back();
        // The size is taken before the ship is added, so the six ships get the numbers 0 to 5.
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
    openGame();
    client::init();
    client::IoBuffer block;
    int now = client::currentTimeSeconds();
    practice::PlayerState::settled(now).write(block, now);
    // Sets Global::player, which closeGame uses without a check for null.
    Role::bytesReadRole(&block);
    Director& director = Director::instance();
    director.replaceScene(Scene::create());
    director.step(0);
    startBattle();
    auto step = [&director] { director.step(1.f / 60); };
    // Lets 180 steps, three seconds of the battle, pass undrawn before measuring.
    for (int frame = 0; frame < 3 * 60; ++frame)
        step();
    measureFrames(state, step, leftOut);
    closeGame();
}
// With leftOut at 3, a round takes four steps, so rounds() is given 2400 / 4 = 600 for 40 seconds
// of battle.
BENCHMARK(battle)->Iterations(rounds(40 * 60 / (1 + leftOut)))->Unit(benchmark::kMicrosecond);

} // namespace
