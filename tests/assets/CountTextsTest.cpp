#include <tinyxml2.h>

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
        tinyxml2::XMLDocument document;
        EXPECT_EQ(document.LoadFile(file.path().c_str()), tinyxml2::XML_SUCCESS) << file.path();
        for (auto* text = document.RootElement()->FirstChildElement(); text; text = text->NextSiblingElement(), ++count)
            if (text->GetText() && std::regex_search(text->GetText(), wanted))
                found.push_back(text->Attribute("id") + std::string(": ") + text->GetText());
    }
    EXPECT_GT(count, 1000);
    return found;
}

} // namespace

// "Fights: 2 of 5" doesn't say whether two fights are over or left.
TEST(CountTextsTest, WhatCanBeDoneSoOftenSaysWhetherItIsDoneOrLeft)
{
    EXPECT_THAT(
        textsWith(R"(\b(fight|battle|spin|draw|turn|throw|search|voyage|raid|escort|renewal|reset|shot)(e?s)?:\s*(%d(/| of )%d)?$)"),
        testing::IsEmpty());
}

TEST(CountTextsTest, OneGemIsNotOneGems) { EXPECT_THAT(textsWith("%d (more )?gems"), testing::IsEmpty()); }
