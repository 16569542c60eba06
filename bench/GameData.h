/*
 * Silences the log, points the file layer at its folders and parses the static data, once per
 * program, however often openGameData() is called.
 */
#pragma once

#include "engine/base/Log.h"
#include "engine/file/Files.h"
#include "game/core/Global.h"

#include <filesystem>

// Gives a benchmark the game's built assets, its texts and its static data.
inline void openGameData()
{
    [[maybe_unused]] static const bool isOpen = [] {
        engine::setLogReceiver([](engine::LogLevel, std::string_view) {});
        // The link leads to the running program, so for /build/bench/run the assets are expected
        // in /build/assets, whatever the working directory is.
        std::filesystem::path program = std::filesystem::read_symlink("/proc/self/exe");
        engine::Files::instance().setAssetFolder(program.parent_path().parent_path() / "assets");
        engine::Files::instance().setWritablePath(std::filesystem::temp_directory_path() / "marivo-bench");
        engine::Files::instance().setSearchPaths({ "UIResource/public", "audio" });
        Global::parseContext(false);
        engine::Files::instance().setSearchPaths({ "UIResource/public", "audio" });
        Global::parseContextOnce(false);
        return true;
    }();
}
