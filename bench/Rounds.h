#pragma once

#include "engine/base/Format.h"

#include <benchmark/benchmark.h>

#include <cstdlib>

// In `./check` each benchmark runs for one round, which only shows that it still works.
inline bool isOneRound() { return std::getenv("MARIVO_ONE_ROUND"); }

// How many rounds a benchmark measures if it counts them itself.
inline int rounds(int measured) { return isOneRound() ? 1 : measured; }

// Shows a benchmark's result, and makes the benchmark fail if that is above the limit.
inline void limit(benchmark::State& state, const char* name, double value, double most)
{
    state.counters[name] = value;
    if (value > most && !isOneRound())
        state.SkipWithError(engine::formatText("%s is %.2f, and may be %.2f at most", name, value, most).c_str());
}
