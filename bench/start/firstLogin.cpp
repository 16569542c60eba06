// Starts the game beside a practice server, without its Java side, and ends once the login screen takes a tap.

#include "bench/start/playOn.h"
#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/file/Files.h"
#include "engine/scene/Director.h"
#include "engine/scene/Scene.h"
#include "engine/touch/TouchDispatcher.h"
#include "game/core/GameApplication.h"
#include "scene/login/RealLoginScene.h"

#include <filesystem>

using namespace engine;

namespace {

// Searches the node and all its descendants, depth first, and stops at the first menu item that is
// selected.
bool givesWay(Node& node)
{
    if (auto* item = as<MenuItem>(&node); item && item->isSelected())
        return true;
    for (const auto& child : node.getChildren())
        if (givesWay(*child))
            return true;
    return false;
}

// Tries a tap and, if no item takes it, queues itself to try again.
void endOnceALoginIsPossible()
{
    Director& director = Director::instance();
    Scene* running = director.getRunningScene();
    if (running && !running->getChildren().empty() && as<RealLoginScene>(running->getChildren().front().get())) {
        director.getTouchDispatcher().began(0, { 320, 250 });
        if (givesWay(*running))
            std::_Exit(0);
        // Takes the touch back, so that the next try can begin a new one with the same id.
        director.getTouchDispatcher().cancelled(0);
    }
    runOnMainThread(endOnceALoginIsPossible);
}

} // namespace

int main(int, char** argv)
{
    setLogReceiver([](LogLevel, std::string_view) {});
    Files::instance().setAssetFolder(argv[1]);
    Files::instance().setWritablePath(std::filesystem::temp_directory_path() / "marivo-bench");
    practice::PracticeServer server;
    // Has to come before run, so that the game finds the practice server's addresses when it
    // starts.
    playOn(server);
    runOnMainThread(endOnceALoginIsPossible);
    // Reached only if the game ends without a login. A result of 0 then becomes 1, which
    // StartBench reports as an error.
    return GameApplication().run("Marivo", 640, 960) + 1;
}
