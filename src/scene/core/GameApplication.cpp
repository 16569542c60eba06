/*
 * Starts, pauses and resumes the game as the device demands. At the start it picks the design
 * size, reads the configuration and then opens the loading scene, or a failure scene if the
 * configuration can't be read. Pausing stops animation and sound; resuming restarts both.
 */
#include "scene/core/GameApplication.h"

#include "engine/base/Log.h"
#include "engine/scene/Director.h"
#include "engine/sound/Sounds.h"
#include "engine/touch/TouchDispatcher.h"
#include "extHelper/User.h"
#include "game/core/AudioManagerHelper.h"
#include "game/core/BuildSettings.h"
#include "game/core/Global.h"
#include "game/core/ShareKit.h"
#include "game/guide/GuideManager.h"
#include "scene/core/LoadResourceScene.h"
#include "scene/core/StartFailure.h"
#include "scene/settings/VideoTimeNode.h"

using namespace engine;

namespace {

constexpr double tallestUsualScreen = 1.6; // height divided by width
constexpr Size usualDesign { 640, 960 };
constexpr Size tallDesign { 640, 1136 };

// A platform's keys are in the settings, under names such as share.1.app_key.
void openShareKit()
{
    static const std::pair<int, std::vector<std::string>> platforms[] {
        { 1, { "app_key", "app_secret", "redirect_uri" } },
        { 2, { "app_key", "app_secret", "redirect_uri" } },
        { 23, { "app_id" } },
        { 22, { "app_id" } },
        { 10, { "api_key", "app_secret" } },
        { 11, { "consumer_key", "consumer_secret", "redirect_uri" } },
    };
    ShareKit::open(BuildSettings::get("share.key"), false);
    for (const auto& [platform, names] : platforms) {
        Dictionary keys;
        for (const std::string& name : names)
            keys.set(name, BuildSettings::get("share." + std::to_string(platform) + "." + name));
        ShareKit::setPlatformConfig(platform, keys);
    }
}

} // namespace

bool GameApplication::applicationDidFinishLaunching()
{
    // Static, because the hook keeps a pointer to it after this function has returned.
    static AudioManagerHelper menuSounds;
    MenuSoundHook::hook = &menuSounds;
    Director& director = Director::instance();
    Size frame = director.getFrameSize();
    float ratio = frame.height / frame.width;
    // 960 / 640 = 1.5 gives the usual design, 1136 / 640 = 1.775 the tall one; a ratio of exactly
    // 1.6 counts as tall.
    director.setDesignSize(ratio < tallestUsualScreen ? usualDesign : tallDesign);
    director.setFrameInterval(1.0 / 60);
    if (!Global::parseContext(false)) {
        director.replaceScene(StartFailure::scene("The game's configuration is incomplete. Please install it again."));
        return true;
    }
    openShareKit();
    Global::initGame();
    director.replaceScene(LoadResourceScene::scene());
    GameInitComplate();
    return true;
}

void GameApplication::applicationDidEnterBackground()
{
    Director::instance().stopAnimation();
    Sounds::instance().pauseMusic();
    Sounds::instance().pauseEffects();
    if (Global::isLoggedIn())
        GuideManager::sendGuideIndexToServer();
}

void GameApplication::applicationWillEnterForeground()
{
    // A finger that was down at the pause may have been lifted unnoticed, so old touches are
    // dropped before the animation goes on.
    Director::instance().getTouchDispatcher().forgetTouches();
    Director::instance().startAnimation();
    GameInitComplate();
    // Music returns only if the player has it switched on; effects are resumed in any case.
    if (AudioManager::instance()->isMusicEnabled())
        Sounds::instance().resumeMusic();
    Sounds::instance().resumeEffects();
    VideoTimeNode::stopRecordonResume();
    logInfo("%s", __func__);
}
