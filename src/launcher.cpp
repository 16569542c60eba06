// Starts the game in a window.
//
//   marivo-game [--assets FOLDER] [--settings FILE] [--size 640x960]

#include "engine/file/Files.h"
#include "engine/host/JavaStart.h"
#include "game/core/BuildSettings.h"
#include "scene/core/GameApplication.h"

#include <cstdio>
#include <filesystem>
#include <string>

// Reads the command line, sets the asset folder, loads the settings if a file is given, starts
// Java and then runs the game, whose result is the exit code. A wrong option, or settings that
// don't load, end the program with 2 before Java starts.
int main(int argc, char** argv)
{
    int width = 640;
    int height = 960;
    std::string settings;
    // The build copies the assets into the program's folder.
    std::string assets = (std::filesystem::read_symlink("/proc/self/exe").parent_path() / "assets").string();
    for (int i = 1; i < argc; ++i) {
        std::string option = argv[i];
        // Every option takes the next argument as its value. A final "--size" without one gets an
        // empty text, in which sscanf finds no numbers, so the usage appears.
        const char* value = i + 1 < argc ? argv[++i] : "";
        if (option == "--assets")
            assets = value;
        else if (option == "--settings")
            settings = std::filesystem::absolute(value).string();
        else if (option != "--size" || std::sscanf(value, "%dx%d", &width, &height) != 2 || width < 100 || height < width) {
            std::fprintf(stderr, "usage: %s [--assets FOLDER] [--settings FILE] [--size 640x960]\n", argv[0]);
            return 2;
        }
    }
    engine::Files::instance().setAssetFolder(assets);
    if (!settings.empty() && !BuildSettings::load(settings))
        return 2;
    engine::host::startJava("marivo.jar");
    return GameApplication().run("Marivo", width, height);
}
