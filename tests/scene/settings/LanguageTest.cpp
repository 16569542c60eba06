/*
 * Walks through the language screen as a player would and checks what follows from a choice. A
 * test opens the screen, taps a language and then Apply. A language without a translation brings a
 * message and leaves the texts in English, while an accepted one leads to the screen R. The last
 * test also logs in, because the translated texts are looked up after that.
 */
#include "decor/TransMaker.h"
#include "engine/file/Settings.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "game/login/LoginRoad.h"
#include "game/login/LoginTarget.h"
#include "kit/XOREncrypt.h"
#include "stage/Downloads.h"
#include "stage/LoginStage.h"

namespace {

struct LanguageTest : LoginStage {
    LanguageTest()
        : LoginStage({ "MainScene", "RealLoginScene" })
    {
    }
};

} // namespace

TEST_F(LanguageTest, OneThatNobodyHasTranslatedIsntChosen)
{
    openScreen("ChoiceLanguageBorder");
    pass(1);
    tapOn("Français"); // nobody has translated the game into French
    pass(0.5f);
    tapOn("Apply");
    EXPECT_TRUE(waitFor("The game doesn't speak this language yet."));
    EXPECT_EQ(Global::translate("choice_language_title"), "Choose your language");
    pass(1);
    tapOn("Confirm");
    pass(1);
    tapOn("Apply"); // the button is grey again, as English is marked
    pass(1);
    EXPECT_THAT(texts(), testing::Not(testing::Contains("The game doesn't speak this language yet.")));
}

TEST_F(LanguageTest, EnglishIsChosenOnAGermanDevice)
{
    // Starting in German makes English a real change. In the test above, Apply stays grey while
    // the marked language is the current one.
    Global::setLanguage(Global::DE);
    openScreen("ChoiceLanguageBorder");
    pass(1);
    tapOn("English");
    pass(0.5f);
    tapOn("Apply");
    EXPECT_EQ(nextScreen(), "R");
    EXPECT_EQ(engine::Settings::instance().getText(TransMaker::languageKey), Global::EN);
}

TEST_F(LanguageTest, ATranslationIsSpokenAfterTheLoginUntilEnglishComesBack)
{
    const Downloads downloads(folder.path);
    // The translation has just two texts. It is encrypted before it is written, as the game's data
    // files are, and the language code begins the file name.
    std::string text = R"(<objects><string id="language_name">Deutsch</string><string id="head_title">Dein Gesicht</string></objects>)";
    XOREncrypt::forDataFiles().encrypt(text);
    downloads.write(std::string(Global::DE) + "translation.dat", text);
    game.server.addAccount("anna", "anna", { "Anna" });
    // Makes one full round: choose, arrive at R, log in, arrive at M. The second round starts
    // where the first ended, so English has to win although the German file is still in the
    // folder.
    auto choose = [&](const char* language) {
        openScreen("ChoiceLanguageBorder");
        pass(1);
        tapOn(language);
        pass(0.5f);
        tapOn("Apply");
        EXPECT_EQ(nextScreen(), "R");
        LoginTarget target;
        target.server.address = game.server.gameAddress();
        target.account = target.password = "anna";
        LoginRoad::logIn(target);
        EXPECT_EQ(nextScreen(), "M");
    };
    choose("Deutsch");
    EXPECT_EQ(Global::translate("head_title"), "Dein Gesicht");
    choose("English");
    EXPECT_EQ(Global::translate("head_title"), "Your look");
}
