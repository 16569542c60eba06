#include "engine/draw/SpriteFrameCache.h"
#include "engine/layout/LayoutReader.h"

#include <benchmark/benchmark.h>
#include <tinyxml2.h>

#include <filesystem>
#include <fstream>

using namespace engine;

namespace {

// A document of 100 nodes, its pictures loaded.
class LayoutReaderBench : public benchmark::Fixture {
public:
    void SetUp(benchmark::State&) override
    {
        for (const char* name : { "panel.png", "button.png", "pressed.png" })
            SpriteFrameCache::instance().add(name, make<SpriteFrame>(Texture::white(), Rect { {}, { 170, 62 } }, name));
        text = "<layer>\n";
        for (int row = 0; row < 20; ++row)
            text += R"(  <node tag="1" at="240 160" size="480 80">
    <sprite tag="10" at="240 40" picture="panel.png"/>
    <sprite tag="11" at="40 40" scale="0.8" picture="panel.png"/>
    <menu tag="3">
      <item tag="1" at="400 20" normal="button.png" selected="pressed.png" tap="buy"/>
    </menu>
  </node>
)";
        text += "</layer>\n";
        std::ofstream(document) << text;
    }
    void TearDown(benchmark::State&) override { std::filesystem::remove(document); }

    const std::string document = std::filesystem::temp_directory_path() / "bench.ccbi";
    std::string text;
};

} // namespace

BENCHMARK_F(LayoutReaderBench, ParseAlone)(benchmark::State& state)
{
    for (auto _ : state) {
        tinyxml2::XMLDocument parsed;
        benchmark::DoNotOptimize(parsed.Parse(text.data(), text.size()));
    }
}

// At most 3 times the parse.
BENCHMARK_F(LayoutReaderBench, Read)(benchmark::State& state)
{
    for (auto _ : state)
        benchmark::DoNotOptimize(LayoutReader::read(document));
}
