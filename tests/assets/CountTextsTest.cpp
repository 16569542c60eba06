/*
 * Searches the English texts for wordings that mislead about counts. textsWith reads each file of
 * the translation folder and returns the texts that match a pattern, with their ids, so a failing
 * test shows which texts to change.
 */
#include "engine/file/Files.h"
#include "engine/file/Xml.h"

#include <filesystem>
#include <regex>

namespace fs = std::filesystem;

namespace {

std::vector<std::string> textsWith(const char* pattern)
{
    const std::regex wanted(pattern, std::regex::icase);
    std::vector<std::string> found;
    int count = 0;
    for (const fs::directory_entry& file : fs::directory_iterator("assets/config/en/translation")) {
        const engine::Xml document(engine::Files::instance().read(fs::absolute(file)).value_or(""));
        EXPECT_EQ(document.fault(), "") << file.path();
        for (pugi::xml_node text : engine::elementsOf(document.root())) {
            ++count;
            if (std::regex_search(text.text().get(), wanted))
                found.push_back(text.attribute("id").value() + std::string(": ") + text.text().get());
        }
    }
    // Without this, a folder with hardly any texts would pass, because nothing wrong would be
    // found in it.
    EXPECT_GT(count, 1000);
    return found;
}

} // namespace

// "Fights: 2 of 5" doesn't say whether two fights are over or left.
TEST(CountTextsTest, WhatCanBeDoneSoOftenSaysWhetherItIsDoneOrLeft)
{
    // "Fights: %d/%d" is found, but "Fights left: %d" isn't, because the colon must follow the
    // noun directly.
    EXPECT_THAT(
        textsWith(R"(\b(fight|battle|spin|draw|turn|throw|search|voyage|raid|escort|renewal|reset|shot)(e?s)?:\s*(%d(/| of )%d)?$)"),
        testing::IsEmpty());
}

TEST(CountTextsTest, OneGemIsNotOneGems) { EXPECT_THAT(textsWith("%d (more )?gems"), testing::IsEmpty()); }
