// All static data that the game ships, read into its templates and tables, beside a bare parse of the same texts. At most
// 1.5 times as long.

#include "bench/GameData.h"
#include "kit/str_kit.h"
#include "parser/XOREncrypt.h"

#include <benchmark/benchmark.h>
#include <tinyxml2.h>

namespace {

void parseAlone(benchmark::State& state)
{
    openGameData();
    std::vector<std::string> texts;
    for (std::string path : str_kit::split(Global::translate("sampleConfig"), ",")) {
        std::string& text = texts.emplace_back(engine::Files::instance().read(path.replace(path.size() - 3, 3, "dat")).value_or(""));
        XOREncrypt::forDataFiles().decrypt(text);
    }
    for (auto _ : state)
        for (const std::string& text : texts) {
            tinyxml2::XMLDocument document;
            benchmark::DoNotOptimize(document.Parse(text.data(), text.size()));
        }
}

void read(benchmark::State& state)
{
    openGameData();
    for (auto _ : state)
        Global::parseContextOnce(true);
}

BENCHMARK(parseAlone)->Name("ShippedData/ParseAlone")->Unit(benchmark::kMillisecond);
BENCHMARK(read)->Name("ShippedData/Read")->Unit(benchmark::kMillisecond);

} // namespace
