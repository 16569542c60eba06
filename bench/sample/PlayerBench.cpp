// A player as the server tells him, read into the game's objects, beside a plain loop that reads as many bytes into plain
// structs. At most 3 times as long.

#include "bench/GameData.h"
#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "sample/role/Player.h"
#include "server/PlayerState.h"

#include <benchmark/benchmark.h>

namespace {

client::IoBuffer playerBlock()
{
    openGameData();
    client::init();
    int now = client::currentTimeSeconds();
    practice::PlayerState player = practice::PlayerState::settled(now);
    player.skills = { { 1001, 2 } };
    player.equipment = { { 5, 40111, 150, true } };
    player.buildings[10].orders = { { 10001, 5, 50, now + 20 }, { 10002, 2, 30, 0 } };
    client::IoBuffer block;
    player.write(block, now);
    return block;
}

void readPlain(benchmark::State& state)
{
    struct Record {
        int sid;
        int count;
        int time;
        bool flag;
    };
    const client::IoBuffer block = playerBlock();
    for (auto _ : state) {
        client::IoBuffer buffer = block;
        std::vector<Record> records;
        while (buffer.length() >= 11) {
            int sid = buffer.readUnsignedShort();
            int count = buffer.readInt();
            int time = buffer.readInt();
            records.push_back({ sid, count, time, buffer.readBoolean() });
        }
        benchmark::DoNotOptimize(records.data());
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
    Global::player->getIsland()->stopTimer();
    Global::player = nullptr;
}

BENCHMARK(readPlain)->Name("Player/PlainStructs")->Unit(benchmark::kMicrosecond);
BENCHMARK(readPlayer)->Name("Player/Read")->Unit(benchmark::kMicrosecond);

} // namespace
