#include "game/core/Global.h"
#include "stage/Assets.h"

#include <gmock/gmock.h>

#include <filesystem>
#include <fstream>
#include <map>
#include <regex>
#include <sstream>

namespace fs = std::filesystem;

namespace {

std::string contentOf(const fs::path& file)
{
    std::ostringstream text;
    text << std::ifstream(file).rdbuf();
    return text.str();
}

std::vector<fs::path> filesBelow(const char* folder, std::string_view ending)
{
    std::vector<fs::path> files;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder))
        if (entry.path().extension() == ending)
            files.push_back(entry.path());
    return files;
}

std::vector<std::smatch> matchesIn(const std::string& text, const std::regex& pattern)
{
    return { std::sregex_iterator(text.begin(), text.end(), pattern), {} };
}

// A thing that always has the same word in the game's texts, and a wrong word for it that slips in easily.
struct Word {
    const char* files; // part of the names of the files that are checked; empty: all files
    std::regex wrong;
    std::regex fine; // right texts that `wrong` finds all the same
    const char* right;
};
const std::regex entry("<string id=\"([^\"]+)\">([^<]*)<");
const std::regex nothing("(?!)");
const Word words[] {
    { "", std::regex("[Cc]aptain"), std::regex("(Your|your|these) captains|[Cc]aptain's|Lieutenant"),
        "a player is a commander; captains are those who sweep for him, and the masters whom officers fight" },
    { "lliance", std::regex("[Oo]fficer"), nothing, "an alliance has a leader and deputies; officers are those who sail with a fleet" },
    { "", std::regex("[Hh]egemony"), nothing, "the war against an alliance of another server is the server war" },
    { "", std::regex("\\b(take|takes|taken)\\b[^.!?]*\\b(reward|prize)"), nothing, "rewards are claimed" },
    { "", std::regex("[Dd]issolve"), nothing, "an alliance is disbanded" },
    { "", std::regex("[Hh]onour coin"), nothing, "honour is what strong ships bring; the coins are doubloons" },
    { "", std::regex("notice board"), std::regex("notice board in your port"),
        "the house in port is called News, and looks like a notice board" },
};

} // namespace

// If a key has no text, players read the key itself.
TEST(TextsTest, WhateverIsSaidHasAText)
{
    useGameTexts();
    const std::regex said("(?:translate|Refusal|[tT]oast|showDialog)\\(\"([^\"]+)\"[,)]");
    int count = 0;
    for (const char* folder : { "src", "server" })
        for (const fs::path& file : filesBelow(folder, ".cpp")) {
            if (file.filename() == "UpdateCommands.cpp") // its messages aren't for players
                continue;
            const std::string code = contentOf(file);
            for (const std::smatch& key : matchesIn(code, said)) {
                bool isSetting = key.str(1) == "defaultArea"; // this setting may be missing
                EXPECT_TRUE(isSetting || Global::checkTranslate(key.str(1))) << key.str(1) << " in " << file;
                ++count;
            }
        }
    EXPECT_GT(count, 1000);
}

TEST(TextsTest, OneThingHasOneWord)
{
    int count = 0;
    for (const fs::path& file : filesBelow("assets/config/en/translation", ".xml")) {
        const std::string texts = contentOf(file);
        for (const std::smatch& text : matchesIn(texts, entry)) {
            ++count;
            for (const Word& word : words)
                if (file.filename().string().find(word.files) != std::string::npos && std::regex_search(text.str(2), word.wrong)
                    && !std::regex_search(text.str(2), word.fine) && !text.str(2).ends_with(".png"))
                    ADD_FAILURE() << file << ", " << text.str(1) << ": " << text.str(2) << "\n" << word.right;
        }
    }
    EXPECT_GT(count, 1000);
}

// If a title and a skill, or two places, have the same name, players take them for the same thing.
TEST(TextsTest, TwoThingsHaveTwoNames)
{
    const std::regex things("(achievement|alliance_(building|island)|bidding_island|building|challenge|chapter|convoy|dice_name|duel|"
                            "fight_skill(_awake)?|great_(point|task)|officer_(box|chip|formation|mine|name|ore)|ruins_name|sailing_name|"
                            "sample_(prop|ship|skill|technology)_name|spy_(equipment|name|skill_name|talent|training)|steps_name|title|"
                            "vip_package|world_(boss|island))_[0-9]+");
    std::map<std::string, std::string> keys; // the key of each thing's text, by the thing's name
    for (const char* file : { "config_translation.xml", "translation/steps.xml" }) {
        const std::string texts = contentOf(fs::path("assets/config/en") / file);
        for (const std::smatch& text : matchesIn(texts, entry)) {
            const std::string key = text.str(1), all = text.str(2);
            if (!std::regex_match(key, things))
                continue;
            const auto [known, isNew] = keys.emplace(all.substr(0, all.find(':')), key);
            EXPECT_TRUE(isNew) << known->first << ": " << known->second << " and " << key;
        }
    }
    EXPECT_GT(keys.size(), 300U);
}
