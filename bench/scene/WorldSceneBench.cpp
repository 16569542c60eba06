// Measures a drag across the whole sea. Its last frames should take as long as its first ones ("late/early"), and the
// slowest hundredth at most twice as long as the middle one ("slowest/middle"). On a busy machine "computed" tells
// more: the same ratio, but only for the time that the drawing thread computes.

#include "bench/Rounds.h"
#include "bench/Window.h"
#include "bench/scene/ThreadTime.h"
#include "client/ActionEvent.h"
#include "client/IoBuffer.h"
#include "engine/file/Files.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "game/core/Global.h"
#include "sample/role/Player.h"
#include "scene/map/WorldScene.h"

#include <GLES2/gl2.h>
#include <benchmark/benchmark.h>

#include <algorithm>
#include <chrono>
#include <filesystem>

using namespace engine;

namespace {

constexpr int asked = 3001;
constexpr float step = 24; // points that the drag moves in a frame, which is fast

void loadGame()
{
    Files::instance().setAssetFolder(std::filesystem::canonical("/proc/self/exe").parent_path().parent_path() / "assets");
    Files::instance().setSearchPaths({ "UIResource/public" });
    Global::parseContext(false);
    Global::parseContextOnce(false);
    Files::instance().setSearchPaths({ "UIResource/public" });
}

// Gives the map the records that the server would send of the cells around its centre. Every third cell has an island.
void answer(WorldScene& world)
{
    int column = MapGrid::getColByindex(world.getCentre());
    int row = MapGrid::getRowByindex(world.getCentre());
    client::IoBuffer records;
    int count = 0;
    for (int y = std::max(row - 6, 0); y < std::min(row + 7, MapGrid::rows); ++y)
        for (int x = std::max(column - 5, 0); x < std::min(column + 6, MapGrid::columns); ++x, ++count) {
            int cell = MapGrid::indexOf(x, y);
            records.writeShort(cell % 3 ? 600 : 101 + cell % 10);
            records.writeBoolean(false);
            records.writeBoolean(false);
            records.writeInt(cell);
        }
    auto reply = make<client::IoBuffer>();
    reply->writeByte(count);
    reply->write(records.unread().data(), records.length());
    reply->writeInt(0);
    client::ActionEvent event(client::ActionEvent::succeeded, make<Integer>(asked), reply);
    world.action(event);
}

double medianOf(std::vector<double> times) { return percentile(times, 50); }

void dragAcrossTheSea(benchmark::State& state)
{
    openWindow();
    Director& director = Director::instance();
    director.setDesignSize({ 640, 960 });
    director.startAnimation();
    loadGame();
    Global::player = make<Player>();
    auto scene = Scene::create();
    auto world = WorldScene::create();
    scene->addChild(world);
    director.replaceScene(scene);
    director.step(0);
    ScrollView& view = *world->getMapView();
    std::vector<double> times;
    std::vector<double> computed;
    view.setContentOffset(view.getMinContainerOffset());
    int known = -1;
    for (auto _ : state) {
        Point offset = view.getContentOffset() + Point { step, step * 5 / 8 };
        if (offset.x > 0)
            offset = view.getMinContainerOffset();
        state.PauseTiming();
        if (world->getCentre() != known)
            answer(*world);
        known = world->getCentre();
        state.ResumeTiming();
        auto start = std::chrono::steady_clock::now();
        computed.push_back(secondsFor([&] {
            view.setContentOffset(offset);
            director.step(1.f / 60);
            director.draw();
            glFinish();
        }));
        times.push_back(std::chrono::duration<double>(std::chrono::steady_clock::now() - start).count());
    }
    std::size_t part = std::max<std::size_t>(times.size() / 4, 1);
    double early = medianOf({ times.begin(), times.begin() + static_cast<std::ptrdiff_t>(part) });
    double late = medianOf({ times.end() - static_cast<std::ptrdiff_t>(part), times.end() });
    state.counters["late/early"] = late / early;
    state.counters["slowest/middle"] = percentile(times, 99) / percentile(times, 50);
    state.counters["computed"] = percentile(computed, 99) / percentile(computed, 50);
    state.counters["cells"] = static_cast<double>(world->getCells().count());
    world = nullptr;
    scene = nullptr;
    Global::player = nullptr;
    director.end();
}
BENCHMARK(dragAcrossTheSea)->Iterations(rounds(3950))->Unit(benchmark::kMicrosecond);

} // namespace
