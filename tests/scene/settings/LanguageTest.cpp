#include "engine/file/Settings.h"
#include "game/core/Global.h"
#include "game/core/Openable.h"
#include "kit/TransMaker.h"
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
    tapOn("Français"); // whose files are the English ones
    pass(0.5f);
    tapOn("Apply");
    EXPECT_TRUE(waitFor("The game doesn't speak this language yet."));
    EXPECT_EQ(Global::translate("choice_language_title"), "Choose your language");
}

TEST_F(LanguageTest, EnglishIsChosenOnAGermanDevice)
{
    Global::setLanguage(Global::DE);
    openScreen("ChoiceLanguageBorder");
    pass(1);
    tapOn("English");
    pass(0.5f);
    tapOn("Apply");
    EXPECT_EQ(nextScreen(), "R");
    EXPECT_EQ(engine::Settings::instance().getText(TransMaker::languageKey), Global::EN);
}
