// What a character typed at the end costs, in a short text and in a long one.

#include "decor/MultipTextbox.h"
#include "engine/host/Window.h"

#include <benchmark/benchmark.h>

#include <cstdlib>

namespace {

void typeAtTheEnd(benchmark::State& state)
{
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    static auto window = engine::host::Window::open("bench", { 640, 960 });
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
