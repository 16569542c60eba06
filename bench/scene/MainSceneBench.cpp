// A frame of the main screen with port, sea, clouds and ships, beside a plain loop that submits the same vertices: at most
// 1.5 times as long for the thread that draws. And the way there: from the login's last reply to the first whole frame.

#include "bench/GameData.h"
#include "bench/Window.h"
#include "client/Client.h"
#include "client/ClientHelpers.h"
#include "engine/draw/Renderer.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/scene/Director.h"
#include "sample/role/Player.h"
#include "scene/core/LoadResourceScene.h"
#include "scene/main/MainScene.h"
#include "server/PlayerState.h"

#include <GLES2/gl2.h>
#include <benchmark/benchmark.h>
#include <dlfcn.h>
#include <sys/resource.h>

#include <cstring>

using namespace engine;

namespace {

std::vector<std::vector<char>>* recorded = nullptr;

using BufferData = void (*)(GLenum, GLsizeiptr, const void*, GLenum);

} // namespace

// Takes down what the renderer submits.
extern "C" void glBufferData(GLenum target, GLsizeiptr size, const void* data, GLenum usage)
{
    static const auto submit = reinterpret_cast<BufferData>(dlsym(RTLD_NEXT, "glBufferData"));
    if (recorded && data && target == GL_ARRAY_BUFFER)
        recorded->emplace_back(static_cast<const char*>(data), static_cast<const char*>(data) + size);
    submit(target, size, data, usage);
}

namespace {

class MainSceneBench : public benchmark::Fixture {
public:
    void SetUp(benchmark::State&) override
    {
        openWindow();
        openGameData();
        client::init();
        for (std::string_view sheet : LoadResourceScene::sharedResources())
            if (sheet.ends_with(".plist"))
                SpriteFrameCache::instance().addSheet(std::string(sheet));
    }
    void TearDown(benchmark::State&) override
    {
        director.end();
        if (Global::player)
            Global::player->getIsland()->stopTimer();
        Global::player = nullptr;
    }
    void open()
    {
        client::IoBuffer block;
        int now = client::currentTimeSeconds();
        practice::PlayerState::settled(now).write(block, now);
        Role::bytesReadRole(&block);
        director.replaceScene(MainScene::scene());
        frame();
    }
    void frame()
    {
        director.step(1.f / 60);
        director.draw();
        glFinish();
    }

    Director& director = Director::instance();
};

} // namespace

BENCHMARK_F(MainSceneBench, PlainLoop)(benchmark::State& state)
{
    open();
    std::vector<std::vector<char>> calls;
    recorded = &calls;
    frame();
    recorded = nullptr;
    std::vector<char> vertices;
    for (auto _ : state) {
        director.getRenderer().beginFrame(director.getFrameSize(), director.getDesignSize());
        for (const std::vector<char>& call : calls) {
            vertices.resize(call.size());
            std::memcpy(vertices.data(), call.data(), call.size());
            glBufferData(GL_ARRAY_BUFFER, static_cast<GLsizeiptr>(vertices.size()), vertices.data(), GL_STREAM_DRAW);
            glDrawElements(GL_TRIANGLES, static_cast<GLsizei>(vertices.size() / sizeof(Vertex) / 4 * 6), GL_UNSIGNED_SHORT, nullptr);
        }
        glFinish();
    }
    state.counters["calls"] = static_cast<double>(calls.size());
}

BENCHMARK_F(MainSceneBench, Frame)(benchmark::State& state)
{
    open();
    for (auto _ : state)
        frame();
}

BENCHMARK_F(MainSceneBench, FromLoginToPort)(benchmark::State& state)
{
    for (auto _ : state)
        open();
    rusage usage {};
    getrusage(RUSAGE_SELF, &usage);
    state.counters["MB"] = static_cast<double>(usage.ru_maxrss) / 1024;
}
