// Measures how long it takes to type a character at the end of a short text and of a long one.

#include "bench/Window.h"
#include "decor/MultipTextbox.h"

#include <benchmark/benchmark.h>

namespace {

void typeAtTheEnd(benchmark::State& state)
{
    openWindow();
    auto box = MultipTextbox::create();
    box->setWidthLimit(560);
    std::string text;
    while (text.size() < static_cast<std::size_t>(state.range(0)))
        text += "fleet ";
    box->addText(text);
    for (auto _ : state) {
        box->addText("x");
        state.PauseTiming();
        box->removeText();
        state.ResumeTiming();
    }
}
BENCHMARK(typeAtTheEnd)->Arg(50)->Arg(5000);

} // namespace
