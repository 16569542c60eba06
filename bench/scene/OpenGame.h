#pragma once

#include "engine/base/Log.h"
#include "engine/draw/SpriteFrameCache.h"
#include "engine/file/Files.h"
#include "engine/host/Window.h"
#include "engine/scene/Director.h"
#include "game/core/Global.h"
#include "sample/island/Island.h"
#include "sample/role/Player.h"
#include "scene/core/LoadResourceScene.h"

#include <GLES2/gl2.h>

#include <cstdlib>
#include <filesystem>

// Opens a hidden window, and gives the benchmark the game's pictures, texts and static data. All benchmarks share the
// window: the renderer keeps its OpenGL buffers, which don't exist in a second one.
inline void openGame()
{
    setenv("SDL_VIDEODRIVER", "offscreen", 0);
    static const auto window = engine::host::Window::open("bench", { 640, 960 });
    [[maybe_unused]] static const bool isRead = [] {
        engine::setLogReceiver([](engine::LogLevel, std::string_view) {});
        engine::Files& files = engine::Files::instance();
        files.setAssetFolder(std::filesystem::canonical("/proc/self/exe").parent_path().parent_path() / "assets");
        files.setWritablePath(std::filesystem::temp_directory_path() / "marivo-bench");
        files.setSearchPaths({ "UIResource/public", "audio" });
        Global::parseContext(false);
        files.setSearchPaths({ "UIResource/public", "audio" }); // again, since parseContext has set the game's
        Global::parseContextOnce(false);
        return true;
    }();
    for (std::string_view resource : LoadResourceScene::sharedResources())
        if (resource.ends_with(".plist"))
            engine::SpriteFrameCache::instance().addSheet(std::string(resource));
    engine::Director::instance().setDesignSize({ 640, 960 });
    engine::Director::instance().startAnimation();
}

inline void drawFrame()
{
    engine::Director::instance().draw();
    glFinish();
}

inline void closeGame()
{
    engine::Director::instance().end();
    if (Island* island = Global::player->getIsland())
        island->stopTimer();
    Global::player = nullptr;
}
