#include "engine/file/Files.h"
#include "engine/file/Settings.h"
#include "game/core/Openable.h"
#include "game/login/LoginRoad.h"
#include "kit/TransMaker.h"
#include "parser/XOREncrypt.h"
#include "stage/LoginStage.h"

using engine::Files;

namespace {

class LanguageTest : public LoginStage {
protected:
    LanguageTest()
        : LoginStage({ "MainScene", "RealLoginScene" })
    {
        std::string texts
            = R"(<objects><string id="language_name">Deutsch</string><string id="choice_language_title">Sprache</string></objects>)";
        XOREncrypt::forDataFiles().encrypt(texts);
        Files::write(folder.path + "config/de/translation.dat", texts);
        std::vector<std::string> withOwn = paths;
        withOwn.insert(withOwn.begin(), folder.path);
        Files::instance().setSearchPaths(withOwn);
        Global::setLanguage(Global::EN);
    }
    ~LanguageTest() override
    {
        Files::instance().setSearchPaths(paths);
        Global::setLanguage(Global::EN);
    }
    void open()
    {
        openScreen("ChoiceLanguageBorder");
        pass(1);
    }
    void choose(const char* language)
    {
        tapOn(language);
        pass(0.5f);
        tapOn("Apply");
    }

    const std::vector<std::string> paths = Files::instance().getSearchPaths();
};

} // namespace

TEST_F(LanguageTest, ATranslationIsChosenAndEnglishAgain)
{
    open();
    choose("Français"); // whose files are the English ones
    EXPECT_TRUE(waitFor("The game doesn't speak this language yet."));
    EXPECT_EQ(Global::translate("choice_language_title"), "Choose your language");
    pass(1);
    tapOn("Confirm");
    pass(1);

    choose("Deutsch");
    EXPECT_EQ(nextScreen(), "R()") << texts().back() << "|" << Files::instance().find("config/de/translation.dat").value_or("-");
    EXPECT_EQ(Global::translate("choice_language_title"), "Sprache");
    LoginRoad::logIn({ { "Dawn Harbour", game.server.gameAddress(), "atlantic", "1" }, client::Certify::DEFAULT_ID, {} });
    EXPECT_EQ(nextScreen(), "M");

    open();
    choose("English");
    EXPECT_EQ(nextScreen(), "R()");
    EXPECT_EQ(Global::translate("choice_language_title"), "Choose your language");
}
