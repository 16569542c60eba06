/*
 * At launch this picks the design size, reads the configuration and puts up the first scene; later
 * it stops and restarts the animation as the game leaves and returns. initGame() runs only after
 * parseContext() has succeeded, else the failure scene is all that appears.
 */
#include "game/core/GameApplication.h"

#include "engine/base/Log.h"
#include "engine/scene/Director.h"
#include "engine/touch/TouchDispatcher.h"
#include "game/core/Global.h"
#include "game/task/GuideManager.h"
#include "scene/core/LoadResourceScene.h"
#include "scene/core/StartFailure.h"

using namespace engine;

namespace {

constexpr double tallestUsualScreen = 1.6; // height by width
constexpr Size usualDesign { 640, 960 };
constexpr Size tallDesign { 640, 1136 };

} // namespace

bool GameApplication::applicationDidFinishLaunching()
{
    Director& director = Director::instance();
    Size frame = director.getFrameSize();
    float ratio = frame.height / frame.width;
    // 640 by 960 gives 1.5 and the usual design; 640 by 1136 gives 1.775 and the tall one.
    director.setDesignSize(ratio < tallestUsualScreen ? usualDesign : tallDesign);
    director.setFrameInterval(1.0 / 60);
    if (!Global::parseContext(false)) {
        director.replaceScene(StartFailure::scene("The game's configuration is incomplete. Please install it again."));
        return true;
    }
    pending("ShareSDK::open");
    Global::initGame();
    director.replaceScene(LoadResourceScene::scene());
    pending("GameInitComplate");
    return true;
}

void GameApplication::applicationDidEnterBackground()
{
    Director::instance().stopAnimation();
    pending("SimpleAudio::pause");
    // The system may end a background process without another call, so the guide's progress is
    // sent now.
    if (Global::isLoggedIn())
        GuideManager::instance()->sendGuideIndexToServer();
}

void GameApplication::applicationWillEnterForeground()
{
    // A touch that ended while the game was away would otherwise still count as held.
    Director::instance().getTouchDispatcher().forgetTouches();
    Director::instance().startAnimation();
    pending("GameInitComplate");
    logInfo("%s", __func__);
}
