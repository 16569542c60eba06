/*
 * Compares parsing an XML text with loading it as a data file. SetUp builds the text, keeps it for
 * ParseAlone and writes an encrypted copy to a temporary file, which TearDown deletes. Load gives
 * a new XmlContext the file's path in each round, so no round finds the objects of an earlier one
 * in its context.
 */
#include "engine/file/Files.h"
#include "kit/XOREncrypt.h"
#include "parser/XmlContext.h"

#include <benchmark/benchmark.h>
#include <tinyxml2.h>

#include <filesystem>

namespace {

// A data file of 10,000 elements.
class XmlContextBench : public benchmark::Fixture {
public:
    void SetUp(benchmark::State&) override
    {
        text = "<objects>\n";
        // Each round adds a string and a role, which makes 10,000 elements within the root.
        for (int i = 0; i < 5000; ++i) {
            std::string number = std::to_string(i);
            text += "  <string id=\"text_" + number + "\">Admiral, ship " + number + " is back in port.</string>\n";
            text += "  <role id=\"role_" + number + "\" sid=\"" + number + "\" name=\"Captain " + number + "\"/>\n";
        }
        text += "</objects>\n";
        // encrypt() changes its argument, and ParseAlone still needs the readable text, so a copy
        // is encrypted.
        std::string scrambled = text;
        XOREncrypt::forDataFiles().encrypt(scrambled);
        engine::Files::write(file + ".dat", scrambled);
    }
    void TearDown(benchmark::State&) override { std::filesystem::remove(file + ".dat"); }

    const std::string file = std::filesystem::temp_directory_path() / "bench";
    std::string text;
};

} // namespace

BENCHMARK_F(XmlContextBench, ParseAlone)(benchmark::State& state)
{
    for (auto _ : state) {
        tinyxml2::XMLDocument parsed;
        benchmark::DoNotOptimize(parsed.Parse(text.data(), text.size()));
    }
}

// Loading a data file should take at most 2.5 times as long as parsing its XML, which ParseAlone measures.
BENCHMARK_F(XmlContextBench, Load)(benchmark::State& state)
{
    for (auto _ : state)
        engine::make<XmlContext>()->parse(file + ".xml");
}
