// Measures a drag across the whole sea. Its last frames should take as long as its first ones ("late/early"), and the
// slowest hundredth may take twice as long as the middle one. "computed" is the same ratio, but only for the time that the
// drawing thread computes, which other programs don't change.

#include "bench/Rounds.h"
#include "bench/Times.h"
#include "bench/scene/OpenGame.h"
#include "client/ActionEvent.h"
#include "client/IoBuffer.h"
#include "engine/scene/Scene.h"
#include "scene/map/WorldScene.h"

#include <algorithm>

using namespace engine;

namespace {

constexpr int asked = 3001;
constexpr float step = 24; // points that the drag moves in a frame, which is fast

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

void dragAcrossTheSea(benchmark::State& state)
{
    openGame();
    Director& director = Director::instance();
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
        auto draw = [&] {
            view.setContentOffset(offset);
            director.step(1.f / 60);
            drawFrame();
        };
        times.push_back(secondsFor([&] { computed.push_back(threadSecondsFor(draw)); }));
    }
    auto part = static_cast<std::ptrdiff_t>(std::max<std::size_t>(times.size() / 4, 1));
    double early = percentile({ times.begin(), times.begin() + part }, 50);
    double late = percentile({ times.end() - part, times.end() }, 50);
    state.counters["late/early"] = late / early;
    state.counters["computed"] = percentile(computed, 99) / percentile(computed, 50);
    state.counters["cells"] = static_cast<double>(world->getCells().count());
    limit(state, "slowest/middle", percentile(times, 99) / percentile(times, 50), 2);
    world = nullptr;
    scene = nullptr;
    closeGame();
}
BENCHMARK(dragAcrossTheSea)->Iterations(rounds(3950))->Unit(benchmark::kMicrosecond);

} // namespace
