/*
 * Points the engine at the built assets and reads texts, static data and sprite sheets for tests.
 * useGameData calls useGameTexts, which calls useBuiltAssets; parsing happens once in a process,
 * while the search paths are set again at each call.
 */
#include "stage/Assets.h"

#include "engine/draw/SpriteFrameCache.h"
#include "engine/file/Files.h"
#include "game/core/Global.h"
#include "scene/core/LoadResourceScene.h"

void useBuiltAssets(bool tallDesign)
{
    engine::Files::instance().setAssetFolder(MARIVO_ASSETS);
    engine::Files::instance().setSearchPaths(
        { tallDesign ? "UIResource/iphone5" : "UIResource/public", "UIResource/public", "audio", MARIVO_PAGES });
}

void useGameTexts(bool tallDesign)
{
    useBuiltAssets(tallDesign);
    [[maybe_unused]] static const bool areRead = Global::parseContext(false);
    useBuiltAssets(tallDesign); // sets the tests' search paths again, since parseContext has set the game's
}

void useGameData()
{
    useGameTexts();
    // The comma turns the call into a value, so that this static's initializer runs it only once.
    [[maybe_unused]] static const bool isRead = (Global::parseContextOnce(false), true);
}

void useSharedSheets()
{
    for (std::string_view resource : LoadResourceScene::sharedResources())
        if (resource.ends_with(".plist"))
            engine::SpriteFrameCache::instance().addSheet(std::string(resource));
}
