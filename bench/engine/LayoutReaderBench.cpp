/*
 * Compares parsing a layout's XML with reading the layout from it. SetUp puts the pictures into
 * the shared sprite frame cache and writes the text to a temporary file, which TearDown deletes.
 * ParseAlone parses the text in memory, while Read passes the file's path to LayoutReader.
 */
#include "engine/draw/SpriteFrameCache.h"
#include "engine/layout/LayoutReader.h"

#include <benchmark/benchmark.h>
#include <tinyxml2.h>

#include <filesystem>
#include <fstream>

using namespace engine;

namespace {

// A layout document of 100 nodes whose pictures are already loaded.
class LayoutReaderBench : public benchmark::Fixture {
public:
    void SetUp(benchmark::State&) override
    {
        // These names have to match the picture, normal and selected attributes below.
        for (const char* name : { "panel.png", "button.png", "pressed.png" })
            SpriteFrameCache::instance().add(name, make<SpriteFrame>(Texture::white(), Rect { {}, { 170, 62 } }, name));
        text = "<layer>\n";
        // Each row adds five elements: node, nine-slice, label, menu and item. So 20 rows make the
        // 100 nodes.
        for (int row = 0; row < 20; ++row)
            text += R"(  <node tag="1" at="240 160" size="480 80">
    <nine-slice at="240 40" size="480 80" picture="panel.png"/>
    <label tag="1" at="120 40" anchor="0 0.5" font="Helvetica-Bold 24" color="#ffe08a" text="A chest of gems"/>
    <menu tag="3">
      <item tag="1" at="400 20" normal="button.png" selected="pressed.png" tap="buy"/>
    </menu>
  </node>
)";
        text += "</layer>\n";
        // The stream is a temporary that closes at the end of this statement, so the file is
        // complete before Read opens it.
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

// Reading a layout document should take at most 3 times as long as parsing its XML, which ParseAlone measures.
BENCHMARK_F(LayoutReaderBench, Read)(benchmark::State& state)
{
    for (auto _ : state)
        benchmark::DoNotOptimize(LayoutReader::read(document));
}
