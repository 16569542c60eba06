// Measures a frame with 200 labels, once with unchanged texts and once with a new text in each label.

#include "bench/Window.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/text/Label.h"

#include <benchmark/benchmark.h>

using namespace engine;

namespace {

// Builds the scene and draws it once before the loop, so that the work of the first frame isn't
// measured.
void draw200Labels(benchmark::State& state, bool change)
{
    openWindow();
    Director& director = Director::instance();
    auto scene = Scene::create();
    std::vector<Ref<Label>> labels;
    for (int i = 0; i < 200; ++i) {
        auto label = Label::create("Fleet " + std::to_string(i), "Helvetica", 24);
        // Five columns and 40 rows: label 7 lies in column 2 and row 1, at 300, 43.
        label->setPosition(100.f + 100 * (i % 5), 20.f + 23 * (i / 5));
        scene->addChild(label);
        labels.push_back(label);
    }
    director.replaceScene(scene);
    director.step(0);
    director.draw();
    int round = 0;
    for (auto _ : state) {
        ++round;
        if (change)
            for (std::size_t i = 0; i < labels.size(); ++i)
                labels[i]->setString("Fleet " + std::to_string(round + i));
        director.draw();
    }
    director.end();
}

void unchangedLabels(benchmark::State& state) { draw200Labels(state, false); }
void changingLabels(benchmark::State& state) { draw200Labels(state, true); }
BENCHMARK(unchangedLabels)->Unit(benchmark::kMicrosecond);
BENCHMARK(changingLabels)->Unit(benchmark::kMicrosecond);

} // namespace
