// Measures how long the game reads all its static data (Read), and how long tinyxml2 parses the same texts
// (ParseAlone). Reading should take at most 1.5 times as long. OpenAndRead also opens the files.

#include "bench/GameData.h"
#include "kit/XOREncrypt.h"
#include "kit/str_kit.h"
#include "parser/XmlContext.h"

#include <benchmark/benchmark.h>
#include <tinyxml2.h>

namespace {

const std::vector<std::string>& texts()
{
    static const std::vector<std::string> all = [] {
        openGameData();
        std::vector<std::string> opened;
        for (std::string path : str_kit::split(Global::translate("sampleConfig"), ",")) {
            std::string& text = opened.emplace_back(engine::Files::instance().read(path.replace(path.size() - 3, 3, "dat")).value_or(""));
            XOREncrypt::forDataFiles().decrypt(text);
        }
        return opened;
    }();
    return all;
}

void parseAlone(benchmark::State& state)
{
    texts();
    for (auto _ : state)
        for (const std::string& text : texts()) {
            tinyxml2::XMLDocument document;
            benchmark::DoNotOptimize(document.Parse(text.data(), text.size()));
        }
}

void read(benchmark::State& state)
{
    texts();
    for (auto _ : state) {
        auto context = engine::make<XmlContext>();
        for (const std::string& text : texts())
            context->parseText(text, "shipped data");
    }
}

void open(benchmark::State& state)
{
    openGameData();
    for (auto _ : state)
        Global::parseContextOnce(true);
}

BENCHMARK(parseAlone)->Name("ShippedData/ParseAlone")->Unit(benchmark::kMillisecond);
BENCHMARK(read)->Name("ShippedData/Read")->Unit(benchmark::kMillisecond);
BENCHMARK(open)->Name("ShippedData/OpenAndRead")->Unit(benchmark::kMillisecond);

} // namespace
