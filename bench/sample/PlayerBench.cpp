// Measures how long the game reads a player's data into its objects, and how long a plain loop reads the same fields
// into plain structs. The game should take at most 3 times as long.

#include "bench/GameData.h"
#include "bench/sample/PlainPlayer.h"
#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "server/PlayerState.h"
#include "server/RealmState.h"
#include "server/activities/Calendar.h"

#include <benchmark/benchmark.h>

namespace {

// Writes a practice player's state into a buffer in the form that the game reads. Both benchmarks
// call this for themselves, so their blocks are built the same way, but from the clock's time at
// each call.
client::IoBuffer playerBlock()
{
    openGameData();
    client::init();
    int now = client::currentTimeSeconds();
    practice::PlayerState player = practice::PlayerState::settled(now);
    player.skills = { { 1001, 2 } };
    player.equipment = { { 5, 40111, 150, true } };
    player.name = "Ada";
    player.monthCardEndsAt = now + 3 * 24 * 3600;
    player.reinforcementsAt = now + 60;
    player.reinforcements = { { 7, 5000, 0 }, { 8, 2, 2041 } };
    player.bookmarks = { { 1200, "A quiet bay", 1 } };
    player.stars = { { 1, 57 }, { 2, 3 }, { 21, 1 }, { 101, 2 } };
    player.damagedShips = { { 10001, 3 } };
    player.presets = { { 1, { { 10001, 3, 2 } } } };
    player.services = { { 2031, now + 500 } };
    player.voyages = { { .id = 9, .startsAt = now, .endsAt = now + 100, .target = 601, .owner = "Ada", .fleets = { { 10001, 3, 2 } } },
        { .id = 10, .stays = true, .startsAt = now, .owner = "Ada", .targetName = "Eve", .fleets = { { 10001, 3, 2 } }, .limit = 1000 } };
    // No activity has begun yet, since activities would add records of their own.
    player.realm->part<practice::CalendarState>().begunAt = now + 3600;
    player.buildings[10].orders = { { 10001, 5, 50, now + 20 }, { 10002, 2, 30, 0 } };
    client::IoBuffer block;
    // Takes the same now from which the times above were reckoned, so that an end such as now + 20
    // still lies ahead.
    player.write(block, now);
    return block;
}

void readPlain(benchmark::State& state)
{
    const client::IoBuffer block = playerBlock();
    plain::Kinds::all();
    for (auto _ : state) {
        // Reading uses the buffer up, so each round needs a fresh copy. Both benchmarks time this
        // copy.
        client::IoBuffer buffer = block;
        plain::Player player;
        player.read(buffer);
        // Keeps the compiler from dropping reads whose result nobody uses.
        benchmark::DoNotOptimize(&player);
        // Bytes left over count as an error too: the plain structs would have read less than the
        // game does, and the times couldn't be compared.
        if (buffer.hasFailed() || buffer.length() != 0)
            state.SkipWithError("the block isn't what the plain structs expect");
    }
}

void readPlayer(benchmark::State& state)
{
    const client::IoBuffer block = playerBlock();
    for (auto _ : state) {
        client::IoBuffer buffer = block;
        if (!Role::bytesReadRole(&buffer) || buffer.length() != 0)
            state.SkipWithError("the block can't be read");
    }
    // The island is reached through the player, so its timer has to be stopped before the pointer
    // is cleared.
    Global::player->getIsland()->stopTimer();
    Global::player = nullptr;
}

// Both names begin with "Player/", so that one filter runs the pair.
BENCHMARK(readPlain)->Name("Player/PlainStructs")->Unit(benchmark::kMicrosecond);
BENCHMARK(readPlayer)->Name("Player/Read")->Unit(benchmark::kMicrosecond);

} // namespace
