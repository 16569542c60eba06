#pragma once

#include "bench/Rounds.h"
#include "bench/Times.h"
#include "bench/scene/OpenGame.h"
#include "bench/scene/PlainLoop.h"

// Measures frames of the game, each beside a plain loop that submits the same vertices. The game may keep the drawing
// thread busy for 1.5 times as long, and for 4 times in the slowest hundredth of its frames. To save time, the benchmark
// can leave out frames between two that it draws.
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
    state.counters["calls"] = static_cast<double>(loop.countCalls());
    const double usual = percentile(plain, 50);
    limit(state, "middle", percentile(frames, 50) / usual, 1.5);
    // Not beside the slowest hundredth of the plain loop, which varies by a factor of two: the allocator hands memory back
    // now and then, and whoever draws next, the game or the plain loop, has to ask for it again.
    limit(state, "slowest", percentile(frames, 99) / usual, 4);
}
