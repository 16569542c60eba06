#pragma once

#include "bench/Rounds.h"
#include "bench/Times.h"
#include "bench/scene/OpenGame.h"
#include "bench/scene/PlainLoop.h"

// Measures frames of the game, each beside a plain loop that submits the same vertices. Even in the slowest hundredth of
// its frames, the game may keep the drawing thread busy for 1.5 times as long. To save time, the benchmark can leave out
// frames between two that it draws.
inline void measureFrames(benchmark::State& state, const std::function<void()>& step, int leftOut = 0)
{
    PlainLoop loop;
    std::vector<double> frames;
    std::vector<double> plain;
    for (auto _ : state) {
        for (int frame = 0; frame < leftOut; ++frame)
            step();
        frames.push_back(threadSecondsFor([&] {
            step();
            drawFrame();
        }));
        state.PauseTiming();
        loop.record(drawFrame);
        plain.push_back(threadSecondsFor([&] { loop.run(); }));
        state.ResumeTiming();
    }
    state.counters["middle"] = percentile(frames, 50) / percentile(plain, 50);
    state.counters["calls"] = static_cast<double>(loop.countCalls());
    limit(state, "slowest", percentile(frames, 99) / percentile(plain, 99), 1.5);
}
