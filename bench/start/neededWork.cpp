// A program for the start benchmark. It does only what every start of the game has to do: opens the window, waits
// as long as the game does before it asks for updates, and reads the static data and the textures.

#include "GameData.h"
#include "Window.h"
#include "engine/draw/SpriteFrameCache.h"
#include "scene/core/LoadResourceScene.h"

#include <unistd.h>

int main(int, char**)
{
    constexpr unsigned waitBeforeUpdates = 2;
    openWindow();
    sleep(waitBeforeUpdates);
    openGameData();
    for (std::string_view resource : LoadResourceScene::sharedResources())
        if (resource.ends_with(".plist"))
            engine::SpriteFrameCache::instance().addSheet(std::string(resource));
    std::_Exit(0);
}
