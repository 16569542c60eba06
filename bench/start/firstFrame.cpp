// Starts the game, without its Java side, and ends after the first frame. StartBench measures how long that takes.

#include "engine/base/Log.h"
#include "engine/base/MainThread.h"
#include "engine/file/Files.h"
#include "game/core/GameApplication.h"

#include <filesystem>

int main(int, char** argv)
{
    engine::Files::instance().setAssetFolder(argv[1]);
    engine::Files::instance().setWritablePath(std::filesystem::temp_directory_path() / "marivo-bench");
    engine::setLogReceiver([](engine::LogLevel, std::string_view) {});
    // Each frame begins with the waiting calls and is then drawn. So the outer call runs before the first frame is
    // drawn, and the inner one after that.
    engine::runOnMainThread([] { engine::runOnMainThread([] { std::_Exit(0); }); });
    return GameApplication().run("Marivo", 640, 960) + 1;
}
