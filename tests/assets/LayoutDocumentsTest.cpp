#include "engine/draw/SpriteFrameCache.h"
#include "engine/file/Files.h"
#include "engine/file/Xml.h"
#include "engine/layout/LayoutReader.h"
#include "game/core/Global.h"
#include "stage/Assets.h"
#include "stage/LogCapture.h"
#include "stage/Stage.h"

#include <filesystem>
#include <fstream>
#include <functional>
#include <set>
#include <sstream>

using namespace engine;

namespace fs = std::filesystem;

using LayoutDocumentsTest = Stage;

namespace {

std::string allCode()
{
    std::ostringstream code;
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator("src"))
        if (entry.path().extension() == ".cpp")
            code << std::ifstream(entry.path()).rdbuf();
    return code.str();
}

void lookAtAttributes(pugi::xml_node element, const char* name, const std::function<void(const std::string&)>& look)
{
    if (pugi::xml_attribute attribute = element.attribute(name))
        look(attribute.value());
    for (pugi::xml_node child : elementsOf(element))
        lookAtAttributes(child, name, look);
}

// Calls `look` with each value that an element of the game's documents has for that attribute, and with the document's path.
void forEachAttribute(const char* name, const std::function<void(const std::string& value, const fs::path& document)>& look)
{
    for (const fs::directory_entry& entry : fs::recursive_directory_iterator("assets")) {
        if (entry.path().extension() != ".ccbi")
            continue;
        const Xml document(Files::instance().read(fs::absolute(entry)).value_or(""));
        ASSERT_EQ(document.fault(), "") << entry.path();
        lookAtAttributes(document.root(), name, [&](const std::string& value) { look(value, entry.path()); });
    }
}

} // namespace

// Each layout document of the game and of the gallery can be read, and names the sprite sheets that its pictures need.
TEST_F(LayoutDocumentsTest, AreReadWithoutComplaint)
{
    useBuiltAssets();
    int count = 0;
    for (const char* folder : { "assets", "tests/gallery" })
        for (const fs::directory_entry& entry : fs::recursive_directory_iterator(folder)) {
            if (entry.path().extension() != ".ccbi")
                continue;
            SpriteFrameCache::instance().clear();
            LogCapture log;
            LayoutReader::read(fs::absolute(entry.path()));
            EXPECT_THAT(log.lines, testing::IsEmpty()) << entry.path();
            ++count;
        }
    EXPECT_GT(count, 0);
}

// A button whose `tap` no screen binds does nothing, without a word.
TEST_F(LayoutDocumentsTest, ButtonsCallWhatTheCodeNames)
{
    const std::string code = allCode();
    std::set<std::string> handlers;
    forEachAttribute("tap", [&](const std::string& handler, const fs::path& document) {
        if (handlers.insert(handler).second) {
            EXPECT_NE(code.find('"' + handler + '"'), std::string::npos) << handler << " in " << document;
        }
    });
    EXPECT_GT(handlers.size(), 100u);
}

// If a key has no text, players read the key itself.
TEST_F(LayoutDocumentsTest, LabelsHaveTexts)
{
    useGameTexts();
    int count = 0;
    forEachAttribute("text", [&](const std::string& text, const fs::path& document) {
        if (std::ranges::none_of(text, [](char letter) { return letter >= 'a' && letter <= 'z'; }))
            return;
        EXPECT_TRUE(Global::checkTranslate(text)) << text << " in " << document;
        ++count;
    });
    EXPECT_GT(count, 100);
}
