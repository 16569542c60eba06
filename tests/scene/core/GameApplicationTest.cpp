/*
 * Tests the start of the application, its configuration and translations, and its rest in the
 * background. Data files are written encrypted into a temporary folder that takes the place of the
 * built assets, and the game then reads them by its usual path. Settings, translations and the
 * director's sizes are shared by the whole process, so the fixture puts them back after each test.
 */
#include "scene/core/GameApplication.h"

#include "decor/TransMaker.h"
#include "engine/file/Settings.h"
#include "engine/sound/Sounds.h"
#include "engine/text/Label.h"
#include "game/core/AudioManager.h"
#include "game/core/BuildSettings.h"
#include "game/core/Global.h"
#include "kit/XOREncrypt.h"
#include "stage/Assets.h"
#include "stage/LogCapture.h"
#include "stage/Stage.h"
#include "stage/TemporaryFolder.h"

using namespace engine;

namespace {

// Starts the game with the test's own data files.
class GameApplicationTest : public Stage {
protected:
    GameApplicationTest()
    {
        Settings::instance().reload();
        useBuiltAssets();
        // Read while the built assets are still in use, because the tests may replace this address
        // and the destructor has to restore it.
        packagedCentre = BuildSettings::get("gameCenter");
        Files::instance().setAssetFolder(folder.path);
    }
    ~GameApplicationTest() override
    {
        director.setFrameSize({ 640, 960 });
        director.setDesignSize({ 640, 960 });
        // The built assets come back and the chosen language is removed before the texts are
        // parsed; otherwise the parsing would read the test's folder or the test's language.
        useBuiltAssets();
        BuildSettings::set("gameCenter", packagedCentre);
        Settings::instance().remove(TransMaker::languageKey);
        Global::parseContext(false);
        Global::parseContextOnce(false); // setLanguage has emptied the lists of chapters, and found no data in the test's folder
    }

    // The name may contain a folder: "en/translation" becomes config/en/translation.dat. The
    // elements are taken by value because they are wrapped and encrypted in place.
    void write(const std::string& name, std::string elements)
    {
        elements = "<objects>" + elements + "</objects>";
        XOREncrypt::forDataFiles().encrypt(elements);
        Files::write(folder.path + "config/" + name + ".dat", elements);
    }

    TemporaryFolder folder;
    std::string packagedCentre;
    GameApplication game;
};

} // namespace

TEST_F(GameApplicationTest, AnIncompleteConfigurationEndsInAMessageOnBothDesigns)
{
    write("start", R"(<string id="globalVersion">12</string><string id="globalServerVersion">12</string>)");
    // The expected height follows the shape of the screen: 768x1024 has a ratio of 1.33 and gets
    // 960, while 800x1280 has 1.6 and gets 1136. The width stays 640.
    const std::pair<Size, float> screens[] { { { 640, 960 }, 960 }, { { 768, 1024 }, 960 }, { { 800, 1280 }, 1136 },
        { { 1080, 1920 }, 1136 } };
    for (const auto& [screen, height] : screens) {
        SCOPED_TRACE(screen.height);
        LogCapture log;
        director.setFrameSize(screen);
        ASSERT_TRUE(game.applicationDidFinishLaunching());
        // One step lets the director take up the new scene before its children are examined.
        director.step(0);
        EXPECT_EQ(director.getDesignSize(), (Size { 640, height }));
        EXPECT_EQ(log.count("doesn't say gameCenter"), 1);
        EXPECT_TRUE(as<Label>(director.getRunningScene()->getChildren().front()));
    }
}

TEST_F(GameApplicationTest, SettingsOfOnesOwnGoOverThePackagedOnesAndNameOneGameCentre)
{
    write("start", R"(<string id="gameCenter">http://packaged</string>)");
    Files::write(folder.path + "own.plist", "<plist><dict><key>gameCenter</key><string>http://own</string></dict></plist>");
    ASSERT_TRUE(BuildSettings::load(folder.path + "own.plist"));
    Global::parseContext(false);
    EXPECT_EQ(Global::translate("gameCenter"), "http://own");
    EXPECT_EQ(Global::theGameCenterAddress, "http://own");
    // The player's own file doesn't mention updateHost, so it must add to the packaged settings
    // and not replace them as a whole.
    EXPECT_NE(BuildSettings::get("updateHost"), "");
}

TEST_F(GameApplicationTest, WhatALanguageLacksIsEnglish)
{
    write("en/translation", R"(<string id="port">Port</string><string id="sea">Sea</string>)");
    write("de/translation", R"(<string id="port">Hafen</string>)");
    LogCapture log;
    Global::setLanguage(Global::DE);
    EXPECT_EQ(Global::translate("port"), "Hafen");
    EXPECT_EQ(Global::translate("sea"), "Sea");
    // A text that no language has comes back as its own key, and checkTranslate() is the way to
    // tell the difference.
    EXPECT_EQ(Global::translate("sky"), "sky");
    EXPECT_FALSE(Global::checkTranslate("sky"));
    EXPECT_EQ(log.count("id=") + log.count("config/de/"), 0); // nor does the file that German lacks cost a line
    Global::setLanguage(Global::EN);
    EXPECT_EQ(Global::translate("port"), "Port");
}

TEST_F(GameApplicationTest, RestsInTheBackgroundAndComesBackWithItsMusic)
{
    // The music has to be found, and the test's folder holds none.
    useBuiltAssets();
    AudioManager* audio = AudioManager::instance();
    audio->playMusic("backGround", true);
    Settings::instance().setText(TransMaker::languageKey, Global::DE);
    game.enterBackground();
    EXPECT_FALSE(director.isAnimating());
    EXPECT_FALSE(Sounds::instance().isMusicPlaying());
    // Reading the settings anew drops what is only in memory, so the language survives only if
    // going to the background has stored it.
    Settings::instance().reload();
    EXPECT_EQ(Settings::instance().getText(TransMaker::languageKey), Global::DE);
    game.enterForeground();
    EXPECT_TRUE(director.isAnimating());
    EXPECT_TRUE(Sounds::instance().isMusicPlaying());
    audio->stopMusic();
}
