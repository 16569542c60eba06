#include "bench/Window.h"
#include "engine/draw/Sprite.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "ui/BuildScrollView.h"

#include <GLES2/gl2.h>
#include <benchmark/benchmark.h>

using namespace engine;

namespace {

// Makes the list's cells, each of ten nodes.
struct Producer : Object, ScrollViewContentProducer {
    Ref<Node> createInfoNode(Object*) override
    {
        auto cell = Node::create();
        cell->setContentSize(600, 110);
        for (int i = 0; i < 9; ++i) {
            auto part = Sprite::createWithTexture(Texture::white(), { {}, { 50, 50 } });
            part->setPosition(40 + 60.f * i, 55);
            cell->addChild(part);
        }
        return cell;
    }
    Ref<Node> createContentNode(Object*, BuildScrollView*) override { return nullptr; }
};

// Measures a frame in which the list scrolls by a point.
void scroll(benchmark::State& state, int cells)
{
    openWindow();
    Director& director = Director::instance();
    auto producer = make<Producer>();
    auto scene = Scene::create();
    auto list = BuildScrollView::create({ 600, 880 }, ListItems(std::vector<Ref<Object>>(cells)), producer.get(), 10);
    scene->addChild(list);
    director.replaceScene(scene);
    director.step(0);
    ScrollView* view = list->getScrollView();
    float lowest = view->getMinContainerOffset().y;
    float offset = 0;
    for (auto _ : state) {
        offset = offset < 100 ? offset + 1 : 0;
        view->setContentOffset({ 0, lowest + offset });
        director.draw();
        glFinish();
    }
    scene = nullptr;
    director.end();
}

void VisibleCellsAlone(benchmark::State& state) { scroll(state, 9); }
// A list of 200 cells should take at most a tenth longer than one with only the visible cells.
void TwoHundredCells(benchmark::State& state) { scroll(state, 200); }

} // namespace

BENCHMARK(VisibleCellsAlone);
BENCHMARK(TwoHundredCells);
